/*
 * Ties a typed key to an action for developers, and puts byte counts into words.
 */
#include "games/alphabet/parts/Developer.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/touch/Input.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace alphabet {

void OnDeveloperKey(Component& listener, char key, std::function<void()> act) {
    // Read once, at subscription: changing `dev` later neither adds nor removes the key.
    if (!shared::Visit::Of(listener).Record().dev) return;
    Engine::Current().Get<Input>().typed.Subscribe(listener, [&listener, key, act](const std::string& text) {
        if (listener.Running() && EqualsIgnoringCase(text, {&key, 1})) act();
    });
}

std::string SizeSuffix(std::int64_t bytes, int decimalPlaces) {
    if (decimalPlaces < 0) throw std::out_of_range("decimalPlaces");
    static constexpr const char* suffixes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB"};
    double size = double(bytes);
    int magnitude = 0;
    // The rounded size decides, so no four-digit number appears: 1000 bytes become 0.98 KB. The
    // largest 64-bit count ends at 8 EB, the last suffix.
    for (; std::round(std::abs(size)) >= 1000; ++magnitude) size /= 1024;
    return Format("{0:F" + std::to_string(decimalPlaces) + "} {1}", size, suffixes[magnitude]);
}

}
