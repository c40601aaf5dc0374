// Keeps the gifts itself, for the rest of the run, so that a game which shows them can be tried without a host.
#pragma once
#include "kit/MetaGameConfig.h"
#include "kit/MetaProgress.h"
#include "kit/MockText.h"

namespace kit {

// The rules by which a pretended host hands gifts out. Taking says whether there was one.
void UnlockNextGift(MetaInfo& info, const MetaGameConfig& config);
bool TakeGift(MetaInfo& info);

class MockMetaProgressClient : public IMetaProgressClient {
public:
    // Without a configuration, gifts can be neither unlocked nor taken.
    explicit MockMetaProgressClient(MockText progress, const std::optional<MockText>& config = {});

    void Load(MetaInfoCallback onComplete) override;
    void TakeGift() override;
    void UnlockNextGift() override;
    void ResetAvailableGift() override;

private:
    static MetaInfo Saved();
    static void Save(const MetaInfo& info);

    inline static std::optional<std::string> mockProgressSave;
    MockText progress;
    std::optional<MetaGameConfig> config;
};

}
