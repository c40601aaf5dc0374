/*
 * Turns the named moments of a game into analytics, by rules that are read as settings. Reach
 * decides whether a moment counts now, updates the stored values, sends properties and event, and
 * may go on to a following moment. What `last`, `reached` and `checkpoint` hold from earlier calls
 * decides which moments still count. Filled replaces texts that start with '$' by what ValueOf
 * finds under that name.
 */
#include "games/shared/report/Report.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/shared/report/PlayTime.h"
#include "games/shared/visit/Lasting.h"
#include "kit/GameProtocol.h"

using namespace engine;

namespace shared {

static void SetAll(Json& into, const Json& members) {
    for (const auto& [name, value] : members.Entries()) into.Set(name, value);
}

void Read(Report::Table& table, const Node& from) {
    SetAll(table, from.value);
}

void Report::Moment::Settings(SettingList& list) {
    list("after", after)("once", once)("newLevel", newLevel)("calls", calls)("counts", counts)("keeps", keeps);
    list("claims", claims)("needsClaim", needsClaim);
    list("properties", properties)("event", event)("parameters", parameters)("then", then);
}

Report& Report::Of(const Owner& owner) {
    return *owner.GetScope().Kept().Parent()->FindBelow<Report>();
}

void Report::Settings(SettingList& list) {
    list("moments", moments)("always", always)("values", values)("lasts", lasts);
}

void Report::Reach(const std::string& name) {
    if (!moments.contains(name)) return Log(LogLevel::Fault, "the report has no moment '" + name + "'");
    const Moment& moment = moments.at(name);
    // It has to follow directly: any other moment that counted in between has changed `last`.
    if (!moment.after.empty() && moment.after != last) return;
    if (moment.once && !reached.insert(name).second) return;
    // `claims` must ascend, as the first one above the checkpoint is taken: with 1, 3, 5 and a
    // checkpoint of 3 that is 5, and after it none is left.
    const auto claim = std::ranges::upper_bound(moment.claims, checkpoint);
    const bool claimed = claim != moment.claims.end();
    if (claimed) checkpoint = *claim;
    else if (moment.needsClaim) return;
    last = name;
    // This forgets the present name too, so a `once` moment that starts a level can count again.
    if (moment.newLevel) reached.clear();
    // Runs before any value is filled in, so what it changes, such as the level's time, already
    // shows in what is sent.
    if (!moment.calls.empty() && !object->Call(moment.calls)) Log(LogLevel::Fault, "no operation '" + moment.calls + "'");
    if (!moment.counts.empty()) Set(moment.counts, ValueOf(moment.counts).AsInteger() + 1);
    // All members are filled before the first is set, so they see the values from before this
    // step.
    SetAll(Kept(), Filled(moment.keeps));

    Json properties = Filled(always);
    // Set second, so a moment's own property wins over one of the same name in `always`.
    SetAll(properties, Filled(moment.properties));
    if (!properties.Entries().empty()) kit::GameProtocol::SetGameAnalyticsProperties(properties, false);
    Json parameters = moment.parameters.IsNull() ? Json() : Filled(moment.parameters);
    if (claimed) parameters.Set("CheckPoint", checkpoint);
    if (!moment.event.empty()) kit::GameProtocol::SendAnalyticsEvent(moment.event, parameters);
    // `last` is already this moment, so the next may name it in `after`. A chain of these must
    // come to an end, as each link is a call within the call.
    if (!moment.then.empty()) Reach(moment.then);
}

Json& Report::Kept() {
    return lasts ? Lasting<Json>(*this, "Report") : values;
}

Json Report::ValueOf(const std::string& name) {
    // Filled has taken off one '$', so "$$levelTime" arrives here as "$levelTime" and gives the
    // time as plain text.
    if (name.starts_with('$')) return ValueOf(name.substr(1)).Plain();
    if (name == "levelTime") return object->Get<PlayTime>().Level();
    if (name == "totalTime") return object->Get<PlayTime>().Total();
    // The report's own values hide kept ones of the same name.
    return values.Find(name) ? values[name] : Kept()[name];
}

Json Report::Filled(const Json& members) {
    Json::Members filled;
    for (const auto& [name, value] : members.Entries())
        filled.emplace_back(name, value.AsText().starts_with('$') ? ValueOf(value.AsText().substr(1)) : value);
    return filled;
}

}
