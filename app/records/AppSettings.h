// What is fixed for a build of the app: its store, two timings, and the clips that stay in memory from the start.
#pragma once
#include "app/records/AudioClipData.h"
#include "app/records/Language.h"

namespace app {

NAMED_ENUM(StoreType, None, AppStore, GooglePlay, AppGallery, RuStore);

namespace AppUtils {
inline constexpr StoreType Store = StoreType::GooglePlay;
}

namespace AppSettings {

inline constexpr int JINGLE_DELAY = 70; // milliseconds before the start screen's sound
inline constexpr float SUSPEND_MINUTES_TO_RESTART = 360;

std::vector<AudioClipData> GetPreloadingClipsData(Language language);
std::vector<AudioClipData> GetCommonPreloadingClipsData();

}

}
