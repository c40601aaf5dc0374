// What the game back end sends and takes about the app, its version, experiments and game progress.
#pragma once
#include "app/wire/ApiModel.h"

namespace app {

struct CreateAppRequest : ApiModel<CreateAppRequest> {
    std::optional<std::string> Language;

    template <class Members> void Describe(Members& members) { members("language", Language); }
};
using UpdateAppRequest = CreateAppRequest;

struct AppVersionResponse : ApiModel<AppVersionResponse> {
    bool Available = false; // this client version is still served

    template <class Members> void Describe(Members& members) { members("available", Available).Required(); }
};

struct ExperimentRequest : ApiModel<ExperimentRequest> {
    std::optional<std::string> ClientVersion;
    std::optional<std::string> Platform;

    template <class Members> void Describe(Members& members) {
        members("clientVersion", ClientVersion);
        members("platform", Platform);
    }
};

struct GameProgressRequest : ApiModel<GameProgressRequest> {
    std::optional<std::string> Progress; // the game's own text; nobody else looks into it
    engine::DateTime SavedAt;

    template <class Members> void Describe(Members& members) {
        members("progress", Progress);
        members("savedAt", SavedAt);
    }
};

struct GameProgressResponse : ApiModel<GameProgressResponse> {
    std::optional<std::string> Progress;
    engine::DateTime SavedAt;

    template <class Members> void Describe(Members& members) {
        members("progress", Progress);
        members("savedAt", SavedAt).Required();
    }
};

// The app keeps a game's progress in the form in which it comes.
using GameProgress = GameProgressResponse;

}
