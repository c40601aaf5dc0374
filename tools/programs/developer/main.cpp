/*
 * Hands the viewer one named scene and the arguments after the program's name.
 */
#include "tools/programs/developer/TestRoot.h"
#include "tools/programs/viewer/Viewer.h"

int main(int count, char** words) {
    return viewer::Run({.named = {{"developer", developer::Open}}}, {words + 1, words + count});
}
