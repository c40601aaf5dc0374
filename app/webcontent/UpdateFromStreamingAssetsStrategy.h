// After an update of the app: takes a bundle from the package, which has just the version that is asked for.
// Once for each version of the app, the packaged assets of the content management are brought in too.
#pragma once
#include "app/records/AssetInfo.h"
#include "engine/flow/WorkGroup.h"

namespace app::UpdateFromStreamingAssetsStrategy {

// False after a logged failure, which leaves the folder in question as it was.
engine::Task<bool> Update(engine::Owner& owner, engine::WorkGroup* workers, std::optional<AssetInfo> module);

}
