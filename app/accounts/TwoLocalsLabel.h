// Keeps its object's label in the app's language, for what may be shown before the tables of texts are loaded.
#pragma once
#include "app/records/TwoLocalsData.h"
#include "engine/scene/Object.h"

namespace app {

// Russian while there is no app loop.
Language AppLanguage();

class TwoLocalsLabel : public engine::Component {
public:
    TwoLocalsData text;

    void Settings(engine::SettingList& list) override { text.Settings(list); }
    void LateUpdate() override;
};

}
