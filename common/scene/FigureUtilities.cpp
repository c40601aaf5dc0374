#include "common/scene/FigureUtilities.h"
#include "common/Exception.h"
#include "common/log/Checks.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace common {

float GetAnimationDuration(const Figure& figure, std::string_view animationName) {
    if (figure.Has(animationName)) return figure.Length(animationName);
    LogError(Format("[Extention.GetAnimationDuration] skeletonAnimation not contains animation with name:{0}. "
                    "skeletonAnimation name : {1}",
                    animationName, figure.object->name));
    return 0;
}

int GetAnimationDurationInMilliseconds(const Figure& figure, std::string_view animationName) {
    return int(std::nearbyint(GetAnimationDuration(figure, animationName) * 1000));
}

Task<> ContinueWith(Figure& figure, std::function<void()> continuation) {
    const FigureAnimation* current = figure.Track().Animation();
    if (!current) throw InvalidOperationException(figure.object->name + " plays no animation to continue after");
    co_await Seconds(std::floor(figure.Length(current->name) * 1000) / 1000);
    if (continuation) continuation();
}

void SetSkin(Figure& figure, const std::string& skinName) {
    if (CheckWarning(skinName.empty(), "skinName is null or empty string")) return;
    figure.SetSkins({skinName});
    figure.Advance(0);
}

}
