// The popups that tell of trouble. Their layouts and texts lie in the resource folder "CommonPopups".
#pragma once
#include "common/widgets/BasicPopup.h"

namespace engine {
class Text;
}

namespace common {

class ErrorPopup : public BlockingPopup {
public:
    void Settings(engine::SettingList& list) override;

protected:
    std::string AnalyticEvent() const override { return "WV-Error"; }
    void Setup() override;

private:
    engine::Ref<engine::Text> _buttonLabel;
};

class OfflinePopup : public ErrorPopup {
public:
    void Settings(engine::SettingList& list) override;

protected:
    std::string AnalyticType() const override { return "no_internet"; }
    std::string OpenVoiceMessage() const override { return "need_internet_message"; }
    void Setup() override;

private:
    engine::Ref<engine::Text> _popupLabel;
};

// An apology, and below it what to do.
class IssuePopup : public ErrorPopup {
public:
    void Settings(engine::SettingList& list) override;

protected:
    virtual std::string TextKey() const = 0;
    void Setup() override;

private:
    engine::Ref<engine::Text> _popupTitleLabel, _popupTextLabel;
};

class SomeIssuePopup : public IssuePopup {
protected:
    std::string AnalyticType() const override { return "general_error"; }
    std::string TextKey() const override { return "some_issue_text"; }
};

// For a game that has to be downloaded. Analytics and the texts' keys spell it with three s.
class IssueWithAddressablesGamePopup : public IssuePopup {
protected:
    std::string AnalyticType() const override { return "issue_with_addresssable_game"; }
    std::string TextKey() const override { return "issue_with_addresssable_game_text"; }
};

}
