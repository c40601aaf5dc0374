/*
 * Chooses what the voice says in the reading game and which phrase gives way. Remarks go through
 * Say, which drops them while something is spoken, or through SayNext, which holds one back for a
 * short while until the voice is free. Lessons go through Teach, which queues them and cuts off a
 * remark. Both ways end in Speak, and speech holds the latest phrase begun. Startup has to come
 * first, because many of the phrases depend on course.
 */
#include "games/syllables/ReadingAudioView.h"
#include "common/scene/Chance.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/words/Crossing.h"
#include "games/syllables/ReadingCourse.h"

using namespace engine;
using namespace shared;
using common::QuorvaneRandom::CalcProbability;

namespace syllables {

namespace {

constexpr const char *letterVoice = "build_(standard)_build_s_37", *syllableVoice = "build_(standard)_build_s_28";
constexpr const char *wordVoice = "build_(standard)_build_s_29", *anotherVoice = "build_(standard)_build_s_30";
constexpr float longestWait = 2;   // seconds; after that a remark would be about something else
constexpr int mostLessonsLeft = 2; // more taps than that are no reading

// A shape goes by its name or by its colour.
std::string GetBubbleClipName(const ReadingBubbleInfo& info) {
    if (!info.ShapeId) return info.AudioInfo.GlyphAudioClip;
    return CalcProbability(50) ? info.AudioInfo.ShapeAudioClip : info.AudioInfo.ColorAudioClip;
}

}

void ReadingAudioView::StartLevelVoiceInfo::Settings(SettingList& list) {
    list("LevelIndex", LevelIndex)("Sequence", Sequence);
}

void ReadingAudioView::Settings(SettingList& list) {
    list("crossing", crossing)("startLevelVoiceInfos", startLevelVoiceInfos);
    list("anotherVoiceLevelIndices", anotherVoiceLevelIndices)("cheeringProbability", cheeringProbability);
}

void ReadingAudioView::Startup(const ReadingCourse& played) {
    // Only the address is kept, so the course must outlive its use here.
    course = &played;
    Sounds::Of(*this).Play(music);
    Sounds::Of(*this).Play(ambience);
    crossing->BubbleClicked.Subscribe(*this, &ReadingAudioView::SayName);
    crossing->WrongBubbleClicked.Subscribe(*this, &ReadingAudioView::OnWrongBubbleClicked);
    crossing->RightBubblePinned.Subscribe(*this, &ReadingAudioView::OnRightBubblePinned);
    auto& idle = object->Get<common::IdleTimer>();
    idle.due.Subscribe(*this, [this] {
        if (Voice::Of(*this).MayRemind("unactivity")) Say({"unactivity"});
    });
    idle.Restart();
}

Task<> ReadingAudioView::Say(Ids ids, float gap) {
    return Speaking() ? Task<>() : speech = Speak(std::move(ids), gap);
}

Task<> ReadingAudioView::Speak(Ids ids, float gap) {
    // Empty ids are taken out before the loop, so that a bubble without some clip causes no extra
    // pause.
    std::erase(ids, "");
    for (const std::string& id : ids) {
        if (&id != &ids.front()) co_await Seconds(gap);
        co_await Voice::Of(*this).Say(id);
    }
}

Task<> ReadingAudioView::Teach(Ids ids, float gap) {
    // The new task is given the old lesson to wait for and then takes its place, so lessons are
    // spoken in the order of the calls.
    return lesson = SpeakAfter(lesson, std::move(ids), gap);
}

Task<> ReadingAudioView::SpeakAfter(Task<> lessonBefore, Ids ids, float gap) {
    ++lessonsLeft;
    co_await lessonBefore;
    // Held in a local, since speech may stand for another phrase by the time this one ends.
    const Task<> spoken = Interrupt(std::move(ids), gap);
    co_await spoken;
    --lessonsLeft;
}

Task<> ReadingAudioView::Interrupt(Ids ids, float gap) {
    while (Speaking()) Task(speech).Stop(); // whoever waited for it may have begun another
    return speech = Speak(std::move(ids), gap);
}

void ReadingAudioView::SayNext(Ids ids, float delay) {
    // Only the newest remark waits; an older one is dropped.
    waiting.Stop();
    waiting = SayWhenFree(std::move(ids), delay);
}

Task<> ReadingAudioView::SayWhenFree(Ids ids, float delay) {
    // The delay counts towards the limit: after a delay of 0.3 seconds, 1.7 remain for the voice
    // to fall free. If it does not, Say finds it busy and drops the remark.
    const double latest = GetClock().time + longestWait;
    co_await Seconds(delay);
    co_await Until([&] { return !Speaking() || GetClock().time > latest; });
    Say(std::move(ids));
}

void ReadingAudioView::PlayFx(const std::string& id) {
    Sounds::Of(*this).Play(id);
}

void ReadingAudioView::SayName(const ReadingBubbleInfo& info) {
    // The count includes the lesson being spoken. With two left a third is taken, and a further
    // tap is ignored until one ends.
    if (lessonsLeft <= mostLessonsLeft) Teach({GetBubbleClipName(info)});
}

Task<> ReadingAudioView::SayPhrase(const std::string& phrase) {
    const std::string clip = course->Config().PhraseClip(phrase);
    if (clip.empty()) return Ready();
    const bool another = std::ranges::count(anotherVoiceLevelIndices, course->progress->LastLevelIndex) > 0;
    // The level's other voice goes before any choice by text. Otherwise a word clip decides first,
    // then a single letter, and the rest is introduced as a syllable.
    const bool word = !course->Config().WordClip(phrase).empty(), letter = DetermineTextType(phrase) == BubbleContent::Letter;
    waiting.Stop();
    return Teach({another ? anotherVoice : word ? wordVoice : letter ? letterVoice : syllableVoice, clip}, 0.3f);
}

void ReadingAudioView::PlayRightBubbleHint(const ReadingBubbleInfo& info) {
    Say({info.AudioInfo.ColorAudioClip, info.AudioInfo.ShapeAudioClip, info.AudioInfo.GlyphAudioClip}, 1);
}

// One time in four, the voice of an earlier level takes the place of the usual ones.
void ReadingAudioView::PlayStartPhrases() {
    const int number = course->progress->LastLevelIndex + 1;
    const StartLevelVoiceInfo* latest = nullptr;
    // Keeps the last entry that is not above the level, so the list must be in rising order. With
    // entries for 1, 4 and 8, level 6 finds that of 4, while level 4 has its own and skips the
    // draw.
    for (const StartLevelVoiceInfo& info : startLevelVoiceInfos)
        if (info.LevelIndex <= number) latest = &info;
    const bool own = latest && latest->LevelIndex == number;
    if (!own && RandomInteger(0, 4) > 0) Say({"levelStart"});
    else if (latest) Say(latest->Sequence, 0.1f);
}

void ReadingAudioView::PlaySwipeTutorial() {
    SayNext({"tutorial_bridges_tutorial_bridges_6"});
}

void ReadingAudioView::PlayFinishTutorialPhrase() {
    Say({"tutorial_bridges_tutorial_bridges_7"});
}

void ReadingAudioView::PlayWinPhrase() {
    if (!course->progress->TutorialLevelCompleted) return;
    waiting.Stop();
    Interrupt({"win"});
}

// The tapped glyph is named first; then comes the one that is wanted.
void ReadingAudioView::OnWrongBubbleClicked(const ReadingBubbleInfo& wanted) {
    if (!course->progress->TutorialLevelCompleted) return;
    if (wanted.GlyphName.empty()) Say({"wrongClick"});
    else if (!wanted.AudioInfo.GlyphAudioClip.empty())
        SayNext({"instructions_instructions_s_1", wanted.AudioInfo.GlyphAudioClip}, 0.3f);
}

void ReadingAudioView::OnRightBubblePinned() {
    // Needed although SayNext stops it too: when no cheer is drawn, a remark about an earlier
    // wrong tap would still come.
    waiting.Stop();
    if (!course->progress->TutorialLevelCompleted) SayNext({"tutorial_bridges_tutorial_bridges_4"});
    else if (CalcProbability(cheeringProbability)) SayNext({"cheering"});
}

}
