// Keys of preferences that had another name once.
// Nothing uses them today.
#pragma once
#include "engine/storage/Preferences.h"

namespace app::PlayerPrefsValues {

// Moves the value of the old key here first.
inline std::string SpeechRecognitionPermissionsRequested() {
    constexpr char key[] = "SpeechRecognitionPermissionsRequested", oldKey[] = "PermissionsRequested";
    namespace Preferences = engine::Preferences;
    if (Preferences::HasKey(oldKey) && Preferences::SetInt(key, Preferences::GetInt(oldKey))) Preferences::DeleteKey(oldKey);
    return key;
}

}
