/** Partners whose customers may pay through the payroll. */
export const payrollPartners: readonly number[] = [9]
