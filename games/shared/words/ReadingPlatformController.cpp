/*
 * Lays a level out as a row with gaps and closes the gaps part by part. Initialize puts slots and
 * islands under waiting; MoveStagePlatform slides train up to each platform of the first part,
 * takes it over and makes it the new head. Both measure from the head's front edge, and a finished
 * part leaves the deque, so CurrentPart() is the next one to close.
 */
#include "games/shared/words/ReadingPlatformController.h"
#include "engine/scene/Settings.h"
#include "games/shared/words/IWordSounds.h"

using namespace engine;

namespace shared {

void ReadingPlatformController::Settings(SettingList& list) {
    list("train", train)("waiting", waiting)("platformStart", head);
    list("platformSeparator", platformSeparator)("platformEnd", platformEnd)("animatedPlatforms", animatedPlatforms);
    list("offsetBetweenPlatforms", offsetBetweenPlatforms)("platformMoveTime", platformMoveTime)("clearDistance", clearDistance);
}

void ReadingPlatformController::Initialize(const ReadingLevel& level) {
    // A move that still waits has to end before parts is cleared, because it reads CurrentPart()
    // again after its slides.
    EndWaitingTasks();
    train->StopTweens();
    waiting->DestroyChildren();
    parts.clear();
    ReleaseOldPlatforms();

    float cursor = head->Front();
    for (const ReadingLevel::Part& wanted : level.parts) {
        Part& part = parts.emplace_back();
        for (const ReadingBubbleInfo& info : wanted.wanted) {
            // Size counts from 1, and at() throws for a size that has no template.
            ReadingPlatformAnimated& slot = waiting->Add(animatedPlatforms.at(info.Size - 1));
            slot.Initialize(info, level.complication == Complication::PlatformSoundButtons);
            Place(slot, cursor);
            part.slots.push_back(slot);
        }
        part.island = Place(waiting->Add(&wanted == &level.parts.back() ? platformEnd : platformSeparator), cursor);
    }
}

ReadingPlatformBase& ReadingPlatformController::Place(ReadingPlatformBase& platform, float& cursor) const {
    // With the head's front at 0, gaps of 0.6 and widths of 1, the first two platforms are centred
    // at 1.1 and 2.7 and rise after 0.018 and 0.066 seconds.
    cursor += offsetBetweenPlatforms;
    platform.object->SetWorldPosition({cursor + platform.width / 2, head->object->WorldPosition().y});
    platform.Appear((cursor - head->Front()) * 0.03f);
    cursor += platform.width;
    return platform;
}

Task<> ReadingPlatformController::MoveStagePlatform() {
    std::vector<Ref<ReadingPlatformBase>> row(CurrentPart().slots.begin(), CurrentPart().slots.end());
    row.push_back(CurrentPart().island);
    for (const Ref<ReadingPlatformBase>& next : row) {
        IWordSounds::Of(*this).PlayFx(IWordSounds::platformMove);
        co_await train->MoveTo(train->position + Vector{next->Back() - head->Front(), 0}, platformMoveTime, Ease::InSine);
        IWordSounds::Of(*this).PlayFx(IWordSounds::platformConnect);
        next->object->SetParent(*train);
        next->body->PunchPosition({0, 0.15f}, 0.3f, 1);
        head = next;
    }
    for (int turn = 1; const Ref<ReadingPlatformAnimated>& slot : CurrentPart().slots)
        CallAfter(*slot, 0.13f * float(turn++), [slot] { slot->body->PunchPosition({0, 0.45f}, 0.45f, 1); });
    // Comes last, since the hops above still read the current part.
    parts.pop_front();
}

void ReadingPlatformController::ReleaseOldPlatforms() {
    for (Object* piece : train->Children())
        if (const auto platform = piece->Find<ReadingPlatformBase>();
            platform && platform->Front() < head->Back() - clearDistance)
            piece->Destroy();
}

}
