// Scripts of this installation. A function named pageHandler is called with the root element of each page that is
// shown:
//
//   function pageHandler(page) { … }
