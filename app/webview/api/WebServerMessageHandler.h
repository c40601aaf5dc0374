// The page API: what pages ask for over HTTP, under "/msg/". The routes stand in tables, one file a subject (see PageRoute.h).
// Main thread only.
#pragma once
#include "app/webserver/Response.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app::WebServerMessageHandler {

// The address of a cached file that a page wants removed.
inline engine::Event<const std::string&> OnTryRemoveFile;

// Always ends, and with one answer: a route that outlasts its time goes on, but the page has had a 408 by then.
engine::Task<Response> Handle(Request request);
// Without "/msg".
std::set<std::string> RouteKeys();

}
