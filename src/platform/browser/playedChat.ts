/*
 * Plays a support messenger as a modal dialog that is built anew at each opening, from the person
 * held in memory and the messages in session storage. Whoever is identified later doesn't appear
 * in a dialog that is already open. A reset forgets the person but leaves the messages.
 */
import type { SupportChat, SupportFacts } from '../platform'

const KEY = 'messages'

/** The messenger of a played phone. It shows who writes, and keeps what was sent. */
export function playedChat(): SupportChat {
  let who = ''
  const sent = () => JSON.parse(sessionStorage.getItem(KEY) ?? '[]') as string[]

  function open(message: string) {
    const dialog = document.createElement('dialog')
    dialog.setAttribute('aria-labelledby', 'messenger')
    dialog.append(part('h2', 'Messenger'), part('p', who), ...sent().map((text) => part('pre', text)))
    dialog.querySelector('h2')!.id = 'messenger'
    const field = part('textarea', message)
    field.setAttribute('aria-label', 'Message')
    field.rows = 8
    field.cols = 30
    const send = part('button', 'Send')
    const close = part('button', 'Leave')
    send.addEventListener('click', () => {
      // An empty field stores nothing, yet the dialog closes all the same.
      if (field.value) sessionStorage.setItem(KEY, JSON.stringify([...sent(), field.value]))
      dialog.close()
    })
    close.addEventListener('click', () => dialog.close())
    // Escape closes a modal dialog too, so the removal hangs on the event and not on the buttons.
    dialog.addEventListener('close', () => dialog.remove())
    dialog.append(field, send, ' ', close)
    for (const one of dialog.children)
      (one as HTMLElement).style.cssText = 'box-sizing: border-box; padding: 8px'
    document.body.append(dialog)
    dialog.showModal()
    field.focus()
  }

  return {
    available: true,
    identify(userId: string, { name }: SupportFacts) {
      who = `${name} (${userId})`
    },
    compose: open,
    openConversations: () => open(''),
    reset() {
      who = ''
    },
  }
}

/**
 * Sets the words as text, so markup in a message shows as it was typed.
 */
function part<Name extends keyof HTMLElementTagNameMap>(name: Name, text: string) {
  const element = document.createElement(name)
  element.textContent = text
  return element
}
