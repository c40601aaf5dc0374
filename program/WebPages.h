// The real web view lies in a module that is opened with the first page: WebKitGTK alone takes 60 MB.
#pragma once

namespace program {

void ShowPagesWithWebKit();

}
