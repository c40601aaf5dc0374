/*
 * Gives the viewer one subject for the whole gallery and one for each exhibit under its own name,
 * then runs it on the command line without the program's name.
 */
#include "tools/programs/gallery/Gallery.h"
#include "tools/programs/viewer/Viewer.h"

int main(int count, char** words) {
    viewer::Subjects subjects{.addComponents = gallery::AddComponents};
    subjects.named["gallery"] = [](engine::Engine& engine) { gallery::Open(engine); };
    for (const std::string& exhibit : gallery::Exhibits())
        subjects.named[exhibit] = [exhibit](engine::Engine& engine) { gallery::Open(engine, exhibit); };
    return viewer::Run(subjects, {words + 1, words + count});
}
