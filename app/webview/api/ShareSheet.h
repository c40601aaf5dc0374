// A desktop has no share sheet, so this popup shows what a page wants shared and offers to put it into an e-mail.
#pragma once
#include "app/ui/screens/BaseScreen.h"
#include "engine/canvas/Label.h"

namespace app {

class ShareSheet : public BaseScreen {
public:
    // Pages get the numbers. Unknown is a sheet that went without a choice.
    enum class Result { Unknown, Shared, NotShared };
    struct Outcome {
        Result result = Result::Unknown;
        std::optional<std::string> target;
    };

    static engine::Task<Outcome> Ask(const std::string& title, const std::string& text);

    void Settings(engine::SettingList& list) override;
    void Destroyed() override;

private:
    void SendByMail();

    engine::Ref<engine::Label> titleLabel, textLabel, mailLabel, cancelLabel;
    std::string mailLink;
    Outcome outcome;
    engine::Completion<Outcome> closed;
};

}
