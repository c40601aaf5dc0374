// Runs in every web game's page once it has loaded. The app's back button needs no help from the page, so nothing is left to do.
