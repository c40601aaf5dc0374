/*
 * Builds one-line texts from account answers. Each overload for an answer turns its fields into
 * text and hands the pairs to AnswerText, which adds the members shared by all answers and joins
 * everything in order. A parent's text contains those of its children, made by the child overload.
 * Absent values become null at every level.
 */
#include "app/wire/DebugExtensions.h"

using namespace engine;

namespace app::DebugExtensions {

namespace {

// Written without quotes, which sets it apart from a string that reads "null".
constexpr char absent[] = "null";

std::string FlagText(bool flag) {
    return flag ? "true" : "false";
}

// No list gives null, an empty one [], and "a" with "b" gives [ a, b]. The items are not quoted.
std::string ListText(const std::optional<std::vector<std::string>>& items) {
    if (!items) return absent;
    return items->empty() ? "[]" : "[ " + Join(*items, ", ") + "]";
}

std::string ChildrenText(const std::optional<std::vector<UserChildParentViewResponse>>& children) {
    if (!children) return absent;
    std::string text;
    // The child converts to an optional on the way in, which selects the overload for children.
    for (const UserChildParentViewResponse& child : *children) text += ToDebugString(child);
    return "[" + text + "]";
}

// Values are inserted just as they come, so a caller must add any quotes itself, as ToDebugString
// does for strings. The list is taken by value because Messages and Error are appended to it,
// which places them last in every answer.
std::string AnswerText(const BaseResponse& answer, std::vector<std::pair<std::string, std::string>> members) {
    members.emplace_back("Messages", ListText(answer.Messages));
    members.emplace_back("Error", answer.Error ? answer.Error->ToString() : absent);
    std::vector<std::string> texts;
    for (const auto& [name, value] : members) texts.push_back(Format(R"("{0}": {1})", name, value));
    return "{" + Join(texts, ", ") + "}";
}

}

std::string ToDebugString(const std::optional<std::string>& text) {
    // The test for a value has to come first, since IsBlank reads the string. A name of one space
    // is shown as null.
    return !text || IsBlank(*text) ? absent : '"' + *text + '"';
}

std::string ToDebugString(const std::optional<ClientVersionResponse>& answer) {
    if (!answer) return absent;
    return AnswerText(*answer, {{"IsAvailable", FlagText(answer->IsAvailable)},
                                {"ApiVersion", ToDebugString(answer->ApiVersion)},
                                {"ServerUrl", ToDebugString(answer->ServerUrl)},
                                {"IdentityServerUrl", ToDebugString(answer->IdentityServerUrl)}});
}

// Language is shown as its number, so Rus appears as 2. A DefaultChildId that tests false, such as
// one never set, is shown as null.
std::string ToDebugString(const std::optional<UserParentViewResponse>& parent) {
    if (!parent) return absent;
    return AnswerText(*parent, {{"Id", ToText(parent->Id)},
                                {"Email", ToDebugString(parent->Email)},
                                {"Uuid", ToDebugString(parent->Uuid)},
                                {"Name", ToDebugString(parent->Name)},
                                {"Phone", ToDebugString(parent->Phone)},
                                {"TimezoneOffset", ToText(parent->TimezoneOffset)},
                                {"IsUpdateDevice", FlagText(parent->IsUpdateDevice)},
                                {"Language", ToText(int(parent->Language))},
                                {"AcceptTermsOfUse", FlagText(parent->AcceptTermsOfUse)},
                                {"DefaultChildId", parent->DefaultChildId ? ToText(parent->DefaultChildId) : absent},
                                {"Children", ChildrenText(parent->Children)},
                                {"Country", ToDebugString(parent->Country)}});
}

// AgeCategory and Gender appear by name and without quotes. Dates are always printed, so an unset
// CreatedDate shows as 0001-01-01 00:00:00.
std::string ToDebugString(const std::optional<UserChildParentViewResponse>& child) {
    if (!child) return absent;
    return AnswerText(*child, {{"Id", ToText(child->Id)},
                               {"Name", ToDebugString(child->Name)},
                               {"AgeCategory", ToText(child->AgeCategory)},
                               {"Gender", ToText(child->Gender)},
                               {"CreatedDate", ToText(child->CreatedDate)},
                               {"BirthDate", ToText(child->BirthDate)},
                               {"Tags", ListText(child->Tags)},
                               {"IsActive", FlagText(child->IsActive)}});
}

}
