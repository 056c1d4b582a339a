// Scripts of this installation. A function named pageHandler is called with the root element of each page that is
// shown, and again with the same element when the page gets new content, such as the fields of another payment type.
// Declare it like this, not as a constant:
//
//   function pageHandler(page) { … }
//
// A call that can fail, such as fetch, needs a .catch of its own.
