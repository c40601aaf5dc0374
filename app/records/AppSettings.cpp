/*
 * Lists the audio clips to load ahead, each as a channel and a clip name. One list depends on the
 * language, the other is the same for all.
 */
#include "app/records/AppSettings.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app::AppSettings {

using enum AudioChannelType;

std::vector<AudioClipData> GetPreloadingClipsData(Language language) {
    // English has no clips of its own here, which is no error. A language other than these two
    // also gets an empty list, but is logged.
    if (language == Language::Eng) return {};
    if (language != Language::Rus) {
        DebugTarv::LogErrorFormat(DebugTag::Client, "[AppSettings.GetPreloadingClipsData] unhandled language: {0}", language);
        return {};
    }
    return {
        {Voice, "start_screen_load"},   {Voice, "first_start_ru"},      {Voice, "gravik_inactive3_ru"},
        {Voice, "gravik_inactive4_ru"}, {Voice, "gravik_inactive5_ru"}, {Voice, "gravik_return1_ru"},
        {Voice, "gravik_return2_ru"},   {Voice, "gravik_return3_ru"},   {Voice, "gravik_return4_ru"},
        {Voice, "gravik_return5_ru"},   {Voice, "gravik_return6_ru"},   {Voice, "gravik_start1_ru"},
        {Voice, "gravik_start2_ru"},    {Voice, "gravik_start3_ru"},    {Voice, "gravik_start4_ru"},
        {Voice, "gravik_tap1_ru"},
    };
}

// Takes no language, so a clip whose name or content differs by language belongs in the list
// above.
std::vector<AudioClipData> GetCommonPreloadingClipsData() {
    return {
        {FX, "fx_click"},
        {FX, "fx_bubble_appear"},
        {FX, "fx_congratulate_screen_1"},
        {FX, "fx_congratulate_screen_2"},
        {FX, "fx_cracksmanbullet"},
        {FX, "fx_bubble_burst"},
        {Voice, "need_internet_message"},
        {Music, "music_comics"},
        {Music, "music_startslidermusic"},
        {FX, "start_screen_tap"},
    };
}

}
