// The engine's real web view: WebKitGTK in its sandbox, inside the game's X11 window.
#pragma once

namespace webkit {

// From now on engine::WebView::AddTo makes real ones. Nothing is started before the first; without X11 each dies at once.
void Install();

}
