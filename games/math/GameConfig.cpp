#include "games/math/GameConfig.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"
#include "engine/scene/Resources.h"
#include "engine/storage/JsonRecord.h"
#include "games/shared/visit/Params.h"

using namespace engine;

namespace math {

Result<Variant> Variant::FromParams(const Json& gameParams) {
    const Json text = shared::ParamNamed(gameParams, "type")["value"]["text"];
    if (!text.IsText()) return Failure{"Invalid webgame params"};
    for (const Variant& variant : variants)
        if (ToLower(text.AsText()) == variant.name) return variant;
    return Failure{"invalid webgamename"};
}

void LevelData::Describe(JsonMembers& members) {
    members("constructorconfig", constructorconfig);
    members("planet", planet);
    members("planetnumber", planetnumber);
}

void Stage1Config::Describe(JsonMembers& members) {
    members("count", count);
    members("reverced", reverced);
    members("back", back);
}

void Stage2Config::Describe(JsonMembers& members) {
    members("sprite", sprite);
    members("buttons", buttons);
}

void Stage3Config::Describe(JsonMembers& members) {
    members("sprite1", sprite1);
    members("sprite2", sprite2);
    members("sum1", sum1);
    members("sum2", sum2);
    members("buttons", buttons);
}

void LevelConfig::Describe(JsonMembers& members) {
    members("levelData", levelData);
    members("stage1Configs", stage1Configs);
    members("stage2Configs", stage2Configs);
    members("stage3Configs", stage3Configs);
}

void GameConfig::Describe(JsonMembers& members) {
    members("levels", levels);
}

Result<GameConfig> GameConfig::Load(const Resources& resources, const Variant& variant) {
    const std::string path = Resource(variant.configFile);
    Result<GameConfig> config = FromJsonText<GameConfig>(PercentDecode(resources.Text(path).value_or("")));
    if (!config) return Failure{path + ": " + config.Why()};
    if (config->levels.empty()) return Failure{path + ": no levels"};
    return config;
}

std::vector<std::string> GameConfig::Validate(const Resources& resources) const {
    std::vector<std::string> findings;
    const auto check = [&](const std::string& folder, const std::string& names, const std::string& what) {
        for (const std::string& name : Split(names, ","))
            if (!resources.Find(Resource(folder + name), {".svg", ".png"}))
                findings.push_back("Havent Found " + what + " " + name);
    };
    for (const LevelConfig& level : levels) {
        if (!level.levelData.empty()) check("Map/Planets/", level.Data().planet, "planet");
        for (const Stage1Config& round : level.stage1Configs) check("Math1/backs/", round.back, "stage 1 back");
        for (const Stage2Config& round : level.stage2Configs) check("MathGame/Stickers/", round.sprite, "stiker in second stage");
        for (const Stage3Config& round : level.stage3Configs)
            check("MathGame/Stickers/", round.sprite1 + "," + round.sprite2, "stiker in third stage");
    }
    return findings;
}

}
