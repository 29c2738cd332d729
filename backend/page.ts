/*
 * Gives pages outside the app their address and their common look. `pagesOf` takes the origin of
 * the current request, lets `neighbour` turn it into that of the named host and appends a fixed
 * path, so the address follows the host on which the backend was called. `page` wraps content in a
 * whole document with its styles inline, so that it needs no stylesheet from elsewhere. Neither
 * keeps any state.
 */
import type { Context } from 'hono'
import { html } from 'hono/html'
import { neighbour } from '../src/foundation/values/links'

/**
 * What `html` returns, not a plain string: hono escapes strings in a template but inserts its own
 * results as they are. A plain string as content would show its tags as text.
 */
type Markup = ReturnType<typeof html>

/** Address of the pages of a stranger, such as a bank: on a host of their own. */
export const pagesOf = (c: Context, name: 'bank' | 'cards'): string =>
  `${neighbour(new URL(c.req.url).origin, name)}/partner/pages`

/** A page outside the app, such as a company's sign-in or a mailbox. */
export const page = (title: string, content: Markup) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          body {
            display: grid;
            align-content: center;
            gap: 24px;
            box-sizing: border-box;
            min-height: 100vh;
            max-width: 420px;
            margin: 0 auto;
            padding: 24px;
            font:
              16px/1.4 system-ui,
              sans-serif;
            color: #1d2733;
          }
          h1,
          p {
            margin: 0;
          }
          h1 {
            font-size: 26px;
          }
          form {
            display: grid;
            gap: 12px;
          }
          button {
            padding: 14px 16px;
            border: 1px solid #c9d1db;
            border-radius: 10px;
            font: inherit;
            text-align: start;
            color: inherit;
            background: white;
            cursor: pointer;
          }
          button:hover,
          button:focus-visible {
            border-color: #1f5fbf;
          }
          small {
            display: block;
            color: #55606e;
          }
        </style>
      </head>
      <body>
        ${content}
      </body>
    </html>`
