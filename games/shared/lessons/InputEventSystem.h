// The input hub of an in-app game: a lock with levels, news of every finger, and a sparkle wherever the screen is touched.
#pragma once
#include "common/scene/TouchLock.h"
#include "kit/minigame/IGameInputLock.h"
#include <set>

namespace shared {

class InputElement;

class InputEventSystem : public engine::System, public engine::Mortal, public kit::IGameInputLock {
public:
    using Objects = common::TouchLock::Objects;
    // Gives its level back when the last copy goes, unless the lock was opened meanwhile.
    using Held = std::shared_ptr<const void>;

    explicit InputEventSystem(engine::Scope& scope);
    static InputEventSystem& Of(const engine::Owner& owner) { return owner.GetScope().Get<InputEventSystem>(); }

    // Each new finger, in pixels; and that the last has gone. Both wait while it is locked without exceptions, or paused.
    engine::Event<engine::Vector> OnScreenTouch;
    engine::Event<> OnScreenUntouch;
    // The back key, locked or not.
    engine::Event<> OnCancel;
    engine::Event<InputElement&> OnElementInteracted;

    // Locks nest. The exceptions, and all below them, stay touchable until the last level is released.
    // A finger that is down already is heard to its end.
    void Lock(const Objects& more = {});
    // Only while it is locked.
    void AddToExceptions(const Objects& more);
    void Unlock(bool fullUnlock = false);
    // One level for a task or a member: `const auto lock = InputEventSystem::Of(*this).Hold();`
    [[nodiscard]] Held Hold(const Objects& more = {});
    bool IsLocked() const override { return level > 0; }
    void UnlockOneLevel() override { Unlock(); }

    // The sound "fx_tap" and the template "lessons/TapResponse". MiniGameManager switches it on.
    void EnableTapResponse() { respondsToTaps = true; }
    void DisableTapResponse() { respondsToTaps = false; }

    void DeliverInput() override;

private:
    void RespondTo(engine::Vector point);

    int level = 0, openings = 0;
    Objects exceptions;
    common::TouchLock::Token token;
    std::optional<std::set<int>> known; // the fingers that were told of; none before the first frame
    bool respondsToTaps = false;
};

}
