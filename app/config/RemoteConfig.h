// The remote configuration: one JSON document with the client's settings and this device's groups in the A/B tests.
#pragma once
#include "app/config/ClientConfig.h"

namespace app {

struct RemoteConfig {
    // Without a document.
    static RemoteConfig CreateEmpty();
    // What is no JSON object, or has one ill-typed member, is logged and fails as a whole.
    static engine::Result<RemoteConfig> CreateFromString(std::string_view json);
    static engine::Result<RemoteConfig> CreateFromJObject(engine::Json document);
    // Whether an experiment's answer is fit to be stored and merged. Nulls pass, as a merge ignores them.
    static engine::Result<> CheckAnswer(std::string_view json);

    engine::Json RawCfg;       // the whole document; null for the empty configuration
    engine::Json RawClientCfg; // its "client" object, or null
    ClientConfig Client;
    std::map<std::string, std::string> Tests; // from a test's name to its group's

    void Describe(engine::JsonMembers& members);
};

// A configuration never changes; an update makes a new one.
using SharedRemoteConfig = std::shared_ptr<const RemoteConfig>;

}
