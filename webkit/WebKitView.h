// The engine's real web view: WebKitGTK in its sandbox, inside the game's X11 window.
#pragma once

namespace webkit {

// From now on engine::WebView::AddTo makes real ones. Nothing is started before the first; without X11, or without
// the sandbox, each dies at once.
extern "C" void InstallWebKit();
// False in a chroot, and in containers that allow no namespaces.
bool SandboxWorks();

}
