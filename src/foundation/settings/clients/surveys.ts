/** Partners whose customers may answer surveys without their name. */
export const anonymousSurveyPartners: readonly number[] = [9]
