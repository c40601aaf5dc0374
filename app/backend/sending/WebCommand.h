// The bases of all commands: one gives the answer its type, the other adds the back end's host, headers and token.
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include "app/backend/sending/MainSender.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

namespace app {

// A text is taken as it is. The declared type alone decides what is made: a "$type" member means nothing here.
template <class T> engine::Result<T> ParseResponse(const std::string& content) {
    if constexpr (std::is_same_v<T, std::string>) return content;
    else return engine::FromJsonText<T>(content);
}

template <class T> class WebCommandBase : public IWebCommand {
public:
    using Response = T;

    // Gets none if the answer cannot be read.
    std::function<void(const std::optional<T>&)> OnSuccess;

    // The latest response, for those who store and apply it. One that cannot be read is logged under the reader's name.
    std::optional<T> ResponseFor(std::string_view reader, bool logWhy = false) const {
        engine::Result<T> response = HttpResponse ? ParseResponse<T>(HttpResponse->body) : engine::Failure{"no response"};
        if (response) return std::move(*response);
        const std::string why = logWhy ? ". ex=" + response.Why() : "";
        engine::LogError(engine::Format("[{0}.GetResponse] Error. Can't deserialize {1} response content to {2}{3}", reader,
                                        TypeName(), engine::NameOf(typeid(T)), why));
        return std::nullopt;
    }

    bool IsAnswered() const override { return HttpResponse && ParseResponse<T>(HttpResponse->body); }
    void RaiseSuccess() override { Succeed(CreateResponse()); }
    void RaiseSuccess(const std::optional<std::string>& localResponse) override { Succeed(Parse(localResponse)); }

protected:
    virtual std::optional<T> CreateResponse() const { return HttpResponse ? Parse(HttpResponse->body) : std::nullopt; }

private:
    void Succeed(const std::optional<T>& response) const {
        if (OnSuccess) OnSuccess(response);
    }

    std::optional<T> Parse(const std::optional<std::string>& content) const {
        if (!content) {
            engine::LogError("[WebCommandBase.CreateResponse] " + TypeName() + ". Content is null");
            return std::nullopt;
        }
        engine::Result<T> response = ParseResponse<T>(*content);
        if (response) return std::move(*response);
        // Not the content itself: a family's names and addresses may stand in it.
        engine::LogError(engine::Format(
            "[WebCommandBase.CreateResponse] {0} can't deserialize response to {1}. Exception: {2}. Content: {3} bytes", TypeName(),
            engine::FullNameOf(typeid(T)), response.Why(), content->size()));
        return std::nullopt;
    }
};

// Host and token are read whenever they are needed, so no command, and no stored queue, ever holds a token.
template <class T> class WebCommandApi : public WebCommandBase<T> {
public:
    // The path below the host: "v1/users/me".
    virtual std::string GetRequestUri() const = 0;
    virtual bool SetAppVersionInHeader() const { return true; }
    virtual bool SetAppPlatformInHeader() const { return true; }
    bool AuthorizationRequired() const override { return true; }

    bool CanSend() const override { return !AuthorizationRequired() || MainSender::Instance().HasToken(); }

    std::string GetFullUrl() const override {
        return MainSender::Instance().ApiHost + "/" + engine::TrimStart(GetRequestUri(), "/");
    }

    engine::HttpHeaders Headers() const override {
        engine::HttpHeaders headers;
        if (AuthorizationRequired()) headers.Add("Authorization", MainSender::Instance().GetAuthToken().GetFullToken());
        if (SetAppVersionInHeader()) headers.Add("X-App-Version", common::ApplicationUtils::Version());
        if (SetAppPlatformInHeader()) headers.Add("X-App-Platform", "ANDROID");
        return headers;
    }
};

}
