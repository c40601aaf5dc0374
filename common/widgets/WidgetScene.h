// For tests: an empty scene that knows the shared widgets and their resources.
#pragma once
#include "common/CommonComponents.h"
#include "engine/TestScene.h"

namespace common {

class WidgetScene : public engine::TestScene {
public:
    WidgetScene() : TestScene("common/resources") { AddCommonComponents(components); }
};

}
