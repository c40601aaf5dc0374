// A game's link to its host: it starts the linked modules in their order, and lives as long as the game's root.
//
//     IntegrationModulesLinker linker;
//     linker.Link<BridgeInitialzier>(std::make_shared<MockBridgeInitializerClient>(MockText(GetScope(), "Maze/mock_dto")));
//     linker.Link<MazeAnalytics>(std::make_shared<MockAnalyticsClient>());
//     integration.emplace(linker.GetModules());
//     integration->Initialize([this] { OnInitialized(); });   // and Dispose when the root is destroyed
#pragma once
#include "kit/BridgeInitialzier.h"
#include "kit/LaunchValues.h"

namespace kit {

class IInitializationStrategy {
public:
    virtual ~IInitializationStrategy() = default;
    virtual void Initialize(Callback onComplete) = 0;
};

// Bridge, progress, meta progress, downloader: each that is linked waits for the one before.
class CommonInitializationStrategy : public IInitializationStrategy {
public:
    explicit CommonInitializationStrategy(IntegrationModules modules) : modules(std::move(modules)) {}
    void Initialize(Callback onComplete) override;

private:
    void LoadProgress();
    void LoadMetaProgress();
    void Finish();

    IntegrationModules modules;
    Callback onInitializationComplete;
};

class IntegrationFramework {
public:
    explicit IntegrationFramework(IntegrationModules modules, std::shared_ptr<IRuntimeContext> context = nullptr,
                                  std::shared_ptr<IInitializationStrategy> strategy = nullptr);

    void Initialize(Callback onComplete) { strategy->Initialize(std::move(onComplete)); }
    // Tells the host that the game is ready to be shown.
    void HideHTMLSplashScreen() const;
    void HideHTMLBackButton() const;
    void Dispose() const { GameProtocol::OnDestroy(); }

    template <class T> T& GetModule() const { return modules.Get<T>(); }
    const IRuntimeContext& GetContext() const { return *context; }
    // None before the record has come.
    const InitializeDto* GetDto() const;
    Language GetLanguage() const { return Language(GetDto() ? GetDto()->language : ""); }
    LaunchType GetLaunchType() const { return LaunchType::FromDto(GetDto()); }
    Difficulty GetDifficulty() const { return Difficulty::FromDto(GetDto()); }

private:
    IntegrationModules modules;
    std::shared_ptr<IRuntimeContext> context;
    std::shared_ptr<IInitializationStrategy> strategy;
};

}
