#include "app/accounts/modules/MiroskAccountManager.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include <algorithm>

using namespace engine;

namespace app {

static void Complain(std::string_view name, std::string_view what) {
    LogError(Format("[MiroskAccountManager.{0}] {1}", name, what));
}

bool MiroskAccountManager::Receive(Text name, Text text) {
    if (name == "OnMiroskLogoutDidFinish") ResetActions()->OnLogoutSuccess.Raise();
    else if (name == "OnMiroskDropTokenDidFinishSuccess") ResetActions()->OnDropTokenResult.Raise(true, text);
    else if (name == "OnMiroskLoginDidFinishWithResult_description")
        Log(Format("[MiroskAccountManager.{0}]: {1}", name, MaskTokens(text)));
    else return ReceiveHalfOfLogin(name, text) || ReceiveError(name, text);
    return true;
}

bool MiroskAccountManager::ReceiveHalfOfLogin(Text name, Text text) {
    const std::vector<std::string> pieces = Split(name, "DidFinishWithResult_");
    const bool silent = pieces.front() == "OnMiroskAutoLogin";
    const std::string& half = pieces.back();
    if ((!silent && pieces.front() != "OnMiroskLogin") || (half != "token" && half != "uid")) return false;

    if (text.empty()) Complain(name, half + " is null or empty string");
    if (half == "token") pendingToken = text;
    else if (const auto uid = ParseInteger(text)) pendingUid = uid;
    else if (!text.empty()) Complain(name, "unable to parse uid");

    if (!pendingUid || pendingToken.empty()) return true;
    const auto [token, uid] = std::pair(pendingToken, *pendingUid);
    const auto taken = ResetActions();
    (silent ? taken->OnAutoLoginSuccess : taken->OnSuccess).Raise(token, uid);
    return true;
}

bool MiroskAccountManager::ReceiveError(Text name, Text text) {
    const auto error = [&]() -> std::string {
        if (text.empty()) Complain(name, "error is null or empty string");
        return text.empty() ? "UNKNOWN_ERROR" : text;
    };
    if (name == "OnMiroskLoginDidFinishWithError" || name == "OnMiroskRemoveAllAccountsFinishWithError")
        ResetActions()->OnError.Raise(error());
    else if (name == "OnMiroskAutoLoginDidFinishWithError") ResetActions()->OnAutoLoginError.Raise(error());
    else if (name == "OnMiroskLogoutDidFinishWithError") ResetActions()->OnLogoutError.Raise(error());
    else if (name == "OnMiroskDropTokenDidFinishWithError") ResetActions()->OnDropTokenResult.Raise(false, error());
    else return false;
    return true;
}

std::unique_ptr<MiroskAccountManager::Events> MiroskAccountManager::ResetActions() {
    pendingToken.clear();
    pendingUid.reset();
    return std::exchange(events, std::make_unique<Events>());
}

std::string MiroskAccountManager::MaskTokens(std::string_view text) {
    constexpr std::string_view word = "token", filling = " \"'";
    const auto alike = [](char one, char small) { return (one | 0x20) == small; };
    std::string masked;
    while (const auto found = std::ranges::search(text, word, alike)) {
        const std::size_t wordEnd = found.end() - text.begin();
        masked += text.substr(0, wordEnd);
        text.remove_prefix(wordEnd);
        const std::size_t sign = text.find_first_not_of(filling);
        if (sign == text.npos || (text[sign] != '=' && text[sign] != ':')) continue;
        masked += "=hidden";
        text.remove_prefix(std::min(text.find_first_of(" \t\r\n", text.find_first_not_of(filling, sign + 1)), text.size()));
    }
    return masked.append(text);
}

}
