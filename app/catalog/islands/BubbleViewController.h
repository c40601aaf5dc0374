// The mascot's thought bubble, which invites the child to another island. A finger points at it until it is tapped.
#pragma once
#include "app/catalog/CatalogSession.h"
#include "engine/canvas/Button.h"
#include "engine/figures/Figure.h"

namespace app::catalog {

class BubbleViewController : public CatalogPart {
public:
    void Settings(engine::SettingList& list) override;

    // Begins anew if it is shown already.
    engine::Task<> ShowBubble(std::function<void()> onClick);

private:
    engine::Task<> Pop();

    engine::Ref<engine::Figure> _bubble;
    engine::Ref<engine::Button> _button; // on an object of its own
    std::function<void()> action;
};

}
