// Scripts of this installation. A function named pageHandler is called with the root element of each page that is
// shown. Declare it like this, not as a constant:
//
//   function pageHandler(page) { … }
