#include "app/catalog/config/CatalogConfig.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app::catalog {

void TargetParamsValue::Describe(JsonMembers& members) {
    members("schemaId", SchemaId);
    members("text", Text);
    members("schemaName", SchemaName);
    members("assets", Assets);
}

void TargetParams::Describe(JsonMembers& members) {
    members("schemaId", SchemaId);
    members("name", Name);
    members("schemaName", SchemaName);
    members("value", Value);
}

void TargetGame::Describe(JsonMembers& members) {
    members("type", Type);
    members("gameId", GameId);
    members("configUrl", ConfigUrl);
    members("restrictInOffline", RestrictInOffline);
    members("params", Params);
}

void TargetPartner::Describe(JsonMembers& members) {
    members.Written("type", "partner");
    members("name", Name);
    members("description", Description);
    members("externalLink", ExternalLink);
    members("titleLabelKey", TitleKey);
    members("infoLabelKey", LabelKey);
    members("previewImg", PreviewImgUrl);
    members("iconImg", Icon);
}

std::string TargetBase::Name() const {
    if (!Game) return Partner ? Partner->Name : "";
    for (const char* name : {"gameIdIdentifyer", "type"}) {
        const auto parameter = std::ranges::find(Game->Params, name, &TargetParams::Name);
        if (parameter == Game->Params.end()) continue;
        return parameter->Value ? Game->GameId + "_" + parameter->Value->Text.value_or("") : Game->GameId;
    }
    return Game->GameId;
}

// The back end writes "Type", says in "schemaName" what a target is, and wraps some games in another object.
static Result<> ReadTarget(const Json& json, TargetBase& target) {
    if (const Json& wrapped = json["game"]; wrapped.IsObject()) return ReadInto(wrapped, target.Game);
    const Json* type = json.Find("type");
    const std::string schema = json["schemaName"].AsText();
    if (!type && schema.empty()) return Failure{"a target is an object with a \"type\""};
    const bool partner = type ? type->AsText() == "partner" : schema == "game-backend-catalog-promo";
    return partner ? ReadInto(json, target.Partner) : ReadInto(json, target.Game);
}

// One bad target must not close the whole catalog.
Result<> ReadJsonValue(const Json& json, TargetBase& target) {
    target = {};
    if (json.IsNull()) return {};
    if (const Result<> read = ReadTarget(json, target); !read) {
        LogError("[TargetConverter.ReadJson] exception: " + read.Why());
        target = {};
    }
    return {};
}

Json WriteJsonValue(const TargetBase& target) {
    return target.Partner ? ToJson(target.Partner) : ToJson(target.Game);
}

void LabelWithColor::Describe(JsonMembers& members) {
    members("name", name);
    members("color", ColorHex);
}

void FXWithIcon::Describe(JsonMembers& members) {
    members("icon", Icon);
    members("fx-name", Name);
}

// The back end gives only the celebration's name.
Result<> ReadJsonValue(const Json& json, std::optional<FXWithIcon>& effect) {
    effect.reset();
    if (json.IsText()) {
        if (!json.AsText().empty()) effect = FXWithIcon{.Name = json.AsText()};
        return {};
    }
    if (json.IsNull()) return {};
    return ReadInto(json, effect.emplace());
}

void FilterCondition::Describe(JsonMembers& members) {
    members("type", Type);
    members("mod", Mod);
    members("value", Value);
}

void Filter::Describe(JsonMembers& members) {
    members("id", ID);
    members("conditions", Conditions);
}

Json Item::GameParams() const {
    if (!Target.Game || Target.Game->Params.empty()) return Json::Members{};
    return Json::Members{{"params", ToJson(Target.Game->Params)}};
}

void Item::Describe(JsonMembers& members) {
    members("name", Name);
    members("tiles", Content);
    members("switch-period", SwitchPeriod);
    members("tech-name", TechName);
    members("title", Title);
    members("titles", Titles);
    members("smallImg", SmallImgUrl);
    members("bigImg", BigImgUrl);
    members("smallAnim", SmallAnimationUrl);
    members("bigAnim", BigAnimationUrl);
    members("target", Target);
    members("tags", Tags);
    members("filter", Filters);
    members("fx", FX);
}

void ContainerItem::Describe(JsonMembers& members) {
    members("tiles", Content);
}

void GameDataItem::Describe(JsonMembers& members) {
    members("game", Target);
    members("level", Level);
}

void IslandContainerItem::Describe(JsonMembers& members) {
    members("name", Name);
    members("tech-name", TechName);
    members("sound-key", SoundKey);
    members("games", Games);
}

void MainContainerItem::Describe(JsonMembers& members) {
    IslandContainerItem::Describe(members);
    members("containers", Content);
    members("icon", IconData);
    members("schemaName", SchemaName);
}

std::optional<CatalogConfig> CatalogConfig::Read(const std::string& text) {
    const Result<CatalogConfig> config = FromJsonText<CatalogConfig>(text);
    const auto hasIsland = [](const MainContainerItem& section) { return section.IsIsland() && !section.Games.empty(); };
    if (!config || (config->Tiles().empty() && std::ranges::none_of(config->Content, hasIsland))) return std::nullopt;
    return *config;
}

std::vector<const Item*> CatalogConfig::Tiles() const {
    std::vector<const Item*> tiles;
    for (const MainContainerItem& section : Content) {
        if (section.IsIsland()) continue;
        for (const ContainerItem& stack : section.Content)
            for (const Item& tile : stack.Content) tiles.push_back(&tile);
    }
    return tiles;
}

void CatalogConfig::Describe(JsonMembers& members) {
    members("name", Name);
    members("v", Version);
    members("sections", Content);
    members("sounds", Sounds);
}

}
