/*
 * Loads a figure's description and then its pictures. The description is first joined with the one
 * it is like and parsed; the pictures it names are loaded in their order, each from the common
 * sheet or from a file of its own. A picture or model that is missing does not stop the loading,
 * but without the figure's own description there is no figure. Read does the same for a setting,
 * by way of the resources.
 */
#include "engine/figures/FigureFile.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"

namespace engine {

namespace {

// Pictures are named from the figure's own folder.
std::optional<std::string> ReadSvg(const Resources& resources, const std::string& figure, const std::string& name) {
    const auto file = resources.Find((std::filesystem::path(figure).parent_path() / name).string(), {""});
    return file ? std::optional(ReadFile(*file).Or("")) : std::nullopt;
}

// A whole file is drawn round its 0,0 like any part, so it is made the only part of a sheet. What its head says of lines and
// colours holds there too.
Result<Sprite> WholeAsPart(const std::string& svg) {
    // If there is no opening tag, the search for its end starts at npos and finds nothing either,
    // so the check of headEnd covers both.
    const std::size_t head = svg.find("<svg"), headEnd = svg.find('>', head);
    const std::size_t tail = svg.rfind("</svg>");
    if (headEnd == svg.npos || tail == svg.npos || tail < headEnd) return Failure{"it is no SVG"};
    // The cut begins right behind the tag's name, so the head's attributes land on the inner
    // group. The id needs the outer group, as the head may bring an id of its own.
    const std::string content = svg.substr(head + 4, tail - head - 4);
    return Sprite::FromSvgPart("<defs><g id=\"whole-file\"><g" + content + "</g></g></defs>", "whole-file", 1);
}

Result<Sprite> LoadPicture(const Resources& resources, const std::string& figure, const std::string& sheet,
                           const std::string& name) {
    if (!name.ends_with(".svg")) return Sprite::FromSvgPart(sheet, name, 1);
    const auto svg = ReadSvg(resources, figure, name);
    if (!svg) return Failure{"there is no such file"};
    return WholeAsPart(*svg);
}

// A figure that is "like" another says only what differs from it. That one may be like a third, but not in a ring.
std::optional<JsonFile> ReadDescription(Resources& resources, const std::string& path, int stepsLeft = 8) {
    const auto own = resources.Load<JsonFile>(path);
    if (!own) return std::nullopt;
    const Json* like = own->json->Find("like");
    if (!like) return *own;
    const std::string modelPath = (std::filesystem::path(path).parent_path() / like->AsText()).string();
    // At most nine descriptions are read in a row. A ring therefore ends with one fault, and the
    // figure is still joined from those that were read.
    const auto model = stepsLeft > 0 ? ReadDescription(resources, modelPath, stepsLeft - 1) : std::nullopt;
    if (!model) Log(LogLevel::Fault, Format("{0}: 'like': no figure '{1}'", own->name, like->AsText()));
    // Joined in a copy, so that the model's description stays as it was loaded. The figure's own
    // entries come second, on top of the model's.
    Json joined = model ? *model->json : Json();
    joined.Merge(*own->json);
    joined.Remove("like");
    return JsonFile{own->name, std::make_shared<Json>(std::move(joined))};
}

}

std::shared_ptr<FigureFile> FigureFile::Load(Resources& resources, const std::string& path) {
    const auto json = ReadDescription(resources, path);
    if (!json) return nullptr;
    const auto file = std::make_shared<FigureFile>(FigureData::Parse(*json));
    const FigureData& data = *file->data;

    const auto sheet = ReadSvg(resources, path, data.sheet);
    if (!sheet && !data.sheet.empty()) Log(LogLevel::Fault, Format("{0}: 'pictures': no file '{1}'", data.name, data.sheet));
    for (const auto& [name, required] : data.pictures) {
        const Result<Sprite> sprite = LoadPicture(resources, path, sheet.value_or(""), name);
        if (!sprite && required) Log(LogLevel::Fault, Format("{0}: no picture '{1}': {2}", data.name, name, sprite.Why()));
        // A picture that failed still takes its place, as an empty sprite: poses name pictures by
        // index, and a gap would shift all that follow.
        file->sprites.push_back(sprite.Or({}));
    }
    return file;
}

void Read(std::shared_ptr<const FigureFile>& file, const Node& from) {
    std::string path;
    if (!from.IsNull()) Read(path, from);
    // No path simply means no figure; only a path that leads to none is complained of.
    file = path.empty() ? nullptr : from.reading.scope.resources.Load<FigureFile>(path);
    if (!file && !path.empty()) from.Complain("no figure '" + path + "'");
}

}
