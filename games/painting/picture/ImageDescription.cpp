/*
 * Ties the names used in the picture files to fields, level by level: a picture lists its parts, a
 * part its contours. The strings belong to the file format, so changing one means changing the
 * files.
 */
#include "games/painting/picture/ImageDescription.h"
#include "engine/animator/Animator.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace painting {

void ContourDescription::Settings(SettingList& list) {
    list("shape", shape)("SortOrder", SortOrder)("joint", joint)("swing", swing);
}

void PartDescription::Settings(SettingList& list) {
    list("Name", Name)("BrushScale", BrushScale)("Contours", Contours);
    list("CameraPosition", CameraPosition)("CameraSize", CameraSize);
}

void ImageDescription::Face::Settings(SettingList& list) {
    list("at", at)("scale", scale)("skins", skins);
}

// For "cat" the path is "Pictures/cat", the same one from which ImageObject loads the drawing.
ImageDescription ImageDescription::Load(Scope& scope, const std::string& name) {
    return LoadRecord<ImageDescription>(scope, PathOf(name)).value();
}

void ImageDescription::Settings(SettingList& list) {
    list("Parts", Parts)("face", face)("backdrop", backdrop)("RotvelSortOrder", RotvelSortOrder);
    list("show", show)("CompleteStateName", CompleteStateName);
}

void ImagesDatabase::Settings(SettingList& list) {
    list("ImagesInfo", ImagesInfo);
}

}
