/*
 * Keeps three strings behind one mutex and hands out copies, so no reader holds a reference to
 * text that another thread replaces.
 */
#include "common/runtime/ApplicationUtils.h"
#include "engine/storage/Folders.h"
#include <mutex>

namespace common::ApplicationUtils {

namespace {

std::mutex lock;
std::string persistentDataPath, streamingAssetsPath, version;

// Takes a reference so that the copy is made under the lock, not before it.
std::string Get(const std::string& value) {
    const std::lock_guard held(lock);
    return value;
}

void Set(std::string& value, std::string to) {
    const std::lock_guard held(lock);
    value = std::move(to);
}

}

std::string PersistentDataPath() {
    // One copy serves both the test and the result, even if another thread sets the path in
    // between.
    const std::string path = Get(persistentDataPath);
    return path.empty() ? engine::PersistentFolder().string() : path;
}

std::string StreamingAssetsPath() {
    return Get(streamingAssetsPath);
}

std::string Version() {
    return Get(version);
}

void SetPersistentDataPath(std::string value) {
    Set(persistentDataPath, std::move(value));
}

void SetStreamingAssetsPath(std::string value) {
    Set(streamingAssetsPath, std::move(value));
}

void SetVersion(std::string value) {
    Set(version, std::move(value));
}

}
