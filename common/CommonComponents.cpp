#include "common/CommonComponents.h"
#include "common/runtime/Routines.h"
#include "common/runtime/UndestroyableObject.h"
#include "common/widgets/ErrorPopup.h"
#include "common/widgets/FadableText.h"
#include "common/widgets/HintPointer.h"
#include "common/widgets/IdleTimer.h"
#include "common/widgets/ImageRoundrobin.h"
#include "common/widgets/InfoPanelView.h"
#include "common/widgets/Iris.h"
#include "common/widgets/PopIn.h"
#include "common/widgets/SpriteGlow.h"
#include "common/widgets/TransformationGroup.h"
#include "common/widgets/TweenBehaviour.h"
#include "engine/scene/Components.h"

namespace common {

void AddCommonComponents(engine::Components& components) {
    components.Add<CoroutineObject, IdleTimer, UndestroyableObject>();
    components.Add<TweenBehaviour, TransformationGroup, HintPointer, Iris, PopIn, SpriteGlow>();
    components.Add<BasicPopup, BlockingPopup, ErrorPopup, OfflinePopup, SomeIssuePopup, IssueWithAddressablesGamePopup>();
    components.Add<FadableText, CrossfadeTextGroup, ImageRoundrobin, InfoPanelView, StatItemView>();
}

}
