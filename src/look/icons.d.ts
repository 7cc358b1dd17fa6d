/** Every icon's drawing by the name of its file; made by build/icons.ts. */
declare module 'virtual:icons' {
  const drawings: Record<string, string>
  export default drawings
}

/** The few that the first screens show. */
declare module 'virtual:first-icons' {
  const drawings: Record<string, string>
  export default drawings
}
