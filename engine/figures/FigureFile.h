// A figure's file together with its pictures. As a setting it is a resource's path: "figures/gravik".
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/figures/FigureData.h"

namespace engine {

struct FigureFile {
    // Ask `resources.Load<FigureFile>(path)`. None if there is no such file; a missing picture is a fault.
    static std::shared_ptr<FigureFile> Load(Resources& resources, const std::string& path);

    std::shared_ptr<const FigureData> data;
    std::vector<Sprite> sprites; // for each of the data's pictures: in the file's units, round the joint
};

void Read(std::shared_ptr<const FigureFile>& file, const Node& from);

}
