// What WebKit runs beside the app: a process for the network, and one or more in which pages run.
#pragma once
#include <string_view>
#include <sys/types.h>
#include <vector>

namespace webkit {

// Those below this process whose names begin so.
std::vector<pid_t> PageProcesses(std::string_view name = "WebKit");
// Of all of them together, without what they share. Takes some milliseconds.
double MegabytesOfPages();
// A page is ended when they take more. Tests spare the machine.
inline double mostMegabytes = 1500;

}
