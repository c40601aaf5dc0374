/*
 * Carries out what pages ask of the app itself: logging, sounds, stored preferences, permissions,
 * links, the token and a restart. The service handles the short cases directly and passes the rest
 * along a chain of helpers, which stops at the first that returns true. Some answers go to the
 * page that asked, through reply; news about sounds and saved preferences is broadcast instead.
 */
#include "app/accounts/timer/TimerInitializer.h"
#include "app/backend/BackendService.h"
#include "app/data/PlayerPrefsHelper.h"
#include "app/device/ApplicationHelper.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/messages/Loops.h"
#include "app/messages/Needed.h"
#include "app/messages/PageHost.h"
#include "app/messages/WebViewAnalytic.h"
#include "app/messages/services/CommonServices.h"
#include "app/reminders/PermissionController.h"
#include "app/sound/AudioSystem.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Log.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

void Broadcast(const CindralMessage& message) {
    CindralMessagesBroadcaster::Instance().Broadcast(message);
}

// Just the exact type "error" is logged as an error, and those lines also go to analytics if the
// configuration asks for it. Any other type becomes a plain log line.
void LogFromPage(const SystemLogMessage& line) {
    if (line.type != "error") return DebugTarv::Log(DebugTag::Client, "log from webview: " + line.text);
    DebugTarv::LogError(DebugTag::Client, "error from webview: " + line.text);
    if (Loops::Config()->Client.LogWVError) WebViewAnalytic::Send("WV-ErrorLog", {{"text", line.text}});
}

// Letter case does not matter, so "music" and "MUSIC" give the same channel. An unknown or empty
// name gives Default.
AudioChannelType ChannelTypeFromString(const std::string& name) {
    using enum AudioChannelType;
    for (const AudioChannelType channel : {FX, Ambient, Music, Voice})
        if (EqualsIgnoringCase(name, NameOf(channel))) return channel;
    return Default;
}

void PlaySoundById(const PlaySoundMessage& sound) {
    // Told once: a phrase that is still loading has no length, and then ends at once in its channel too.
    const auto ended = [played = SoundPlayedMessage(sound.soundId, sound.channel), told = std::make_shared<bool>()] {
        // The first call finds false, stores true and broadcasts; a second call finds true and
        // does nothing. The flag is shared because the audio task holds a copy of this function,
        // and both copies must see the same flag.
        if (!std::exchange(*told, true)) Broadcast(played);
    };
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    const AudioPlayTask task{ChannelTypeFromString(sound.channel), sound.soundId, sound.loop, ended};
    // Without an audio system, or with a length of zero or less, the end is reported now, so a
    // page that waits for it is not left waiting.
    if (!audio || audio->PlayById(task) <= 0) ended();
}

bool HandleSound(const MessageBase& message) {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    if (const auto* play = message.As<PlaySoundMessage>()) PlaySoundById(*play);
    else if (const auto* stop = message.As<StopSoundMessage>()) {
        if (audio) audio->StopPlayClip(ChannelTypeFromString(stop->channel), stop->soundId);
        // Sent even without an audio system, so a stop is confirmed to the page in either case.
        Broadcast(SoundPlayedMessage(stop->soundId, stop->channel));
    } else if (const auto* pause = message.As<PauseSoundMessage>()) {
        if (audio) audio->PauseSound(ChannelTypeFromString(pause->channel), pause->soundId);
    } else if (const auto* resume = message.As<UnpauseSoundMessage>()) {
        if (audio) audio->UnPauseSound(ChannelTypeFromString(resume->channel), resume->soundId);
    } else return false;
    return true;
}

// A preference that cannot be loaded is answered with an empty text, so the page gets a reply
// either way.
bool HandlePreference(const MessageBase& message, const Reply& reply) {
    if (const auto* load = message.As<SystemLoadPrefsMessage>())
        reply(SystemPrefsLoadedMessage(load->key, PlayerPrefsHelper::LoadPrefs(load->key).Or("")));
    else if (const auto* save = message.As<SystemSavePrefsMessage>()) {
        // Announced after a successful save only; a failed one sends nothing.
        if (PlayerPrefsHelper::SavePrefs(save->key, save->value)) Broadcast(SystemPrefsSavedMessage(save->key));
    } else return false;
    return true;
}

// Both parameters are taken by value because this task outlives the call that started it. A
// reference to the caller's reply would dangle once the state arrives.
Task<> ReplyPushPermission(Task<PermissionState> state, Reply reply) {
    reply(SystemRequestPushNotificationsPermissionMessage(NameOf(co_await state)));
}

// A permission request counts as handled at once, while its reply follows when the state is known.
bool HandlePermission(const MessageBase& message, const Reply& reply) {
    if (message.Is<RequestPushNotificationsPermissionMessage>())
        ReplyPushPermission(Needed(PermissionController::Instance).GetPushNotificationsPermission(), reply);
    else if (const auto* skip = message.As<SkipRequestPermissionMessage>())
        Require(Needed(PermissionController::Instance).SkipPermissions(skip->permissionTypes));
    else return false;
    return true;
}

bool HandleDevice(const MessageBase& message) {
    if (const auto* link = message.As<SystemOpenUrlExternalMessage>()) {
        // The message is still claimed, so a link that arrives after play time is dropped without
        // a warning about an unhandled message.
        if (TimerInitializer::PlayIsOver()) return true; // the page is hidden
        if (!link->url.empty()) ApplicationHelper::OpenUrl(link->url);
        else DebugTarv::Log(DebugTag::Client, "SystemService: Can't handle SystemOpenUrlExternalMessage, url is null!");
    } else if (message.Is<SystemInitFbCloudMessagingMessage>()) {
        DebugTarv::Log(DebugTag::Client, "[SystemService.InitFbCloudMessagingController] Start init Fb Cloud Messaging");
        PageHost::Current().InitCloudMessaging();
    } else return false;
    return true;
}

}

// Requests for the parent's and for the child's token get the same reply, with the full token that
// the back end holds at that moment.
bool SystemService::HandleWebViewMsg(IViewItem&, const MessageBase& message, const Reply& reply) {
    if (const auto* line = message.As<SystemLogMessage>()) LogFromPage(*line);
    else if (message.Is<SystemGetParentTokenMessage>() || message.Is<SystemGetChildTokenMessage>())
        reply(SystemSendParentUserTokenMessage(Needed(PageHost::Current().backend()).GetAuthToken().GetFullToken()));
    else if (message.Is<ShowConsole>()) LogError("Show Console");
    else if (message.Is<RestartApplicationMessage>()) Loops::App().restart();
    else
        return HandleSound(message) || HandlePreference(message, reply) || HandlePermission(message, reply) ||
               HandleDevice(message);
    return true;
}

}
