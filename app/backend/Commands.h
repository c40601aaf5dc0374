// The back end's endpoints that this app uses, a class for each.
//
//     const auto load = std::make_shared<ComLoadGameData>(gameId, userId);
//     load->OnSuccess = [](const std::optional<GameProgressResponse>& progress) { … };
//     load->SendAsync();
//
// A new command that writes also needs a line in StoredCommands.cpp, or it is lost when the program ends.
#pragma once
#include "app/backend/sending/WebCommand.h"
#include "app/wire/AppModels.h"
#include "app/wire/UserModels.h"

namespace app {

// An id as exactly one segment of a path, whatever it holds.
std::string PathSegment(std::string_view id);

// About the user's record.
template <class T> struct UserCommand : WebCommandApi<T> {
    std::string Subject() const override { return "user"; }
};

struct ComUserGet : UserCommand<UserInfoResponse> {
    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override { return "v1/users/me"; }
};

struct ComUserGetV2 : UserCommand<UserInfoResponseV2> {
    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override { return "v2/users/me"; }
};

struct ComUserCreateV2 : UserCommand<UserInfoResponseV2> {
    explicit ComUserCreateV2(PersonalInfoRequest personal = {});

    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override { return "v2/users/me"; }
    std::string GetBody() const override;
    void Describe(engine::JsonMembers& members) override;

    PersonalInfoRequest Personal;
};

// What is none stays as it is.
struct ComUserUpdate : UserCommand<UserInfoResponse> {
    ComUserUpdate() = default;
    ComUserUpdate(std::optional<std::string> newName, std::optional<std::string> newGender,
                  std::optional<engine::DateTime> newBirthDate);

    std::string Method() const override { return "PUT"; }
    std::string GetRequestUri() const override { return "v1/users/me"; }
    bool IsAnswered() const override;
    std::string GetBody() const override;
    void Describe(engine::JsonMembers& members) override;

    std::optional<std::string> NewName, NewGender;
    std::optional<engine::DateTime> NewBirthDate;
};

struct ComAppCreate : UserCommand<AppInfoResponse> {
    explicit ComAppCreate(std::optional<std::string> language = {});

    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override { return "v1/users/me/apps"; }
    std::string GetBody() const override;
    void Describe(engine::JsonMembers& members) override;

    std::optional<std::string> Language;
};

// Answers with a configuration, as text.
struct ComExperimentGenerate : WebCommandApi<std::string> {
    ComExperimentGenerate() = default;
    ComExperimentGenerate(std::string clientVersion, std::string platform);

    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override { return "v1/users/me/experiment"; }
    std::string GetBody() const override;
    bool NeedToClampLog() const override { return true; }
    void Describe(engine::JsonMembers& members) override;

    std::string ClientVersion, Platform;
};

struct ComCheckVersionSupported : WebCommandApi<AppVersionResponse> {
    ComCheckVersionSupported(std::string appId, std::string version);

    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override;
    bool AuthorizationRequired() const override { return false; }

    std::string AppId, Version;
};

struct ComLoadGameData : WebCommandApi<GameProgressResponse> {
    ComLoadGameData(std::string gameId, std::int64_t userId);

    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override;
    bool IsAnswered() const override;
    std::optional<std::int64_t> OnBehalfOf() const override { return UserId; }

    std::string GameId;
    std::int64_t UserId = 0;
    // For a caller who weighs the two copies itself: the device's copy neither answers nor is replaced.
    bool ServerOnly = false;
};

// Of one user's stored saves of one game, the newest remains. It never replaces what this device has not seen (ProgressCopies.h).
struct ComSaveGameData : WebCommandApi<GameProgressResponse>, ICollapsible {
    ComSaveGameData() = default;
    ComSaveGameData(std::string gameId, std::optional<std::string> data, std::int64_t userId, engine::DateTime date);

    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override;
    std::string GetBody() const override;
    bool IsAnswered() const override;
    SharedCommand Look() const override;
    void Describe(engine::JsonMembers& members) override;
    std::optional<std::int64_t> OnBehalfOf() const override { return UserId; }
    std::string CollapseKey() const override;
    bool TryCollapse(const ICollapsible& later) override;

    std::string GameId;
    std::optional<std::string> Data;
    std::int64_t UserId = 0;
    engine::DateTime Date;
    // The device keeps a copy of this progress. That copy is sent then, with all that was added to it while the command waited.
    // None in commands that earlier versions have stored.
    std::optional<bool> IsOnDevice;
    // No third one follows: a server that keeps nothing would be asked for ever.
    bool IsSecondLook = false;
};

// Equal stored events are sent once.
struct ComSendDailyEvent : WebCommandApi<std::string>, ICollapsible {
    ComSendDailyEvent() = default;
    ComSendDailyEvent(std::string appId, std::string data);

    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override;
    std::string GetBody() const override { return Data; }
    void Describe(engine::JsonMembers& members) override;
    std::string CollapseKey() const override { return GetRequestUri() + " " + Data; }
    std::string Subject() const override { return CollapseKey(); }
    bool TryCollapse(const ICollapsible& later) override { return later.CollapseKey() == CollapseKey(); }

    std::string AppId;
    std::string Data; // JSON

protected:
    std::optional<std::string> CreateResponse() const override { return ""; }
};

struct ComSendPromoInteraction : WebCommandApi<std::string> {
    explicit ComSendPromoInteraction(std::string promoId = {});

    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override;
    void Describe(engine::JsonMembers& members) override;

    std::string PromoId;
};

// Answers with the catalog, as text.
struct ComLintaroCatalogGetJson : WebCommandApi<std::string> {
    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override { return "v1/apps/lintaro/catalog"; }
};

}
