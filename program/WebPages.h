// The real web view lies in a module that is opened with the first page: WebKitGTK takes 40 MB.
#pragma once

namespace program {

void ShowPagesWithWebKit();

}
