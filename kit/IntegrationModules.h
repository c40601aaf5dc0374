// The modules that a game chooses from the kit, and how each gets its client: the host's, or a mock where there is no host.
#pragma once
#include "common/Exception.h"
#include <algorithm>
#include <memory>
#include <typeinfo>
#include <vector>

namespace kit {

class IRuntimeContext {
public:
    virtual ~IRuntimeContext() = default;
    virtual bool IsCindralBridgeAvailable() const = 0;
    virtual bool IsProd() const = 0;
    virtual bool IsEditor() const = 0;
    virtual bool IsIos() const = 0;
    virtual bool IsAndroid() const = 0;
    virtual bool IsWebGL() const = 0;
};

// Inside the app.
class RuntimeContext : public IRuntimeContext {
public:
    bool IsCindralBridgeAvailable() const override { return true; }
    bool IsProd() const override { return true; }
    bool IsEditor() const override { return false; }
    bool IsIos() const override { return false; }
    bool IsAndroid() const override { return true; }
    bool IsWebGL() const override { return false; }
};

class IntegrationModule {
public:
    virtual ~IntegrationModule() = default;
};

template <class Client> class IClientInjectable : public IntegrationModule {
public:
    using ClientType = Client;
    // None stands for the module's own real client.
    virtual void InjectClient(std::shared_ptr<Client> client) = 0;
};

// Keeps modules in the order of adding and does not refuse duplicates. It shares ownership, so a
// pointer from TryGet is good only while this list or another owner holds the module.
class IntegrationModules {
public:
    void Add(std::shared_ptr<IntegrationModule> module);
    void Remove(const IntegrationModule& module);
    bool Contains(const IntegrationModule& module) const;
    std::size_t Count() const { return modules.size(); }
    auto begin() const { return modules.begin(); }
    auto end() const { return modules.end(); }

    // The first that is a T. Get throws where TryGet gives none.
    template <class T> T* TryGet() const {
        // The cast starts from the polymorphic base, so T may also be an interface that does not
        // derive from IntegrationModule: asking for IWebDownloader finds a WebDownloader. With two
        // matches, the one added earlier wins.
        for (const auto& module : modules)
            if (T* found = dynamic_cast<T*>(module.get())) return found;
        return nullptr;
    }
    template <class T> T& Get() const {
        if (T* found = TryGet<T>()) return *found;
        NotFound(typeid(T));
    }

private:
    // Being noreturn lets Get end without a return after the call.
    [[noreturn]] static void NotFound(const std::type_info& type);
    std::vector<std::shared_ptr<IntegrationModule>> modules;
};

class IntegrationModulesLinker {
public:
    // The default context is a temporary that dies when the construction is over, so its answer is
    // copied and no reference to it is kept.
    explicit IntegrationModulesLinker(const IRuntimeContext& context = RuntimeContext())
        : hasHost(context.IsCindralBridgeAvailable()) {}

    // The client type comes from the module and is not deduced from the arguments, so a pointer to
    // a derived mock converts by itself.
    template <class Module, class Client = typename Module::ClientType>
    void Link(std::shared_ptr<std::type_identity_t<Client>> mock, std::shared_ptr<std::type_identity_t<Client>> real = nullptr) {
        // The mock is required even where a host makes it unused, so a forgotten one shows up in
        // both surroundings.
        if (!mock) throw common::ArgumentNullException("mock");
        // With a host and no real client given, the module receives null and picks its own.
        Add<Module>().InjectClient(hasHost ? real : mock);
    }
    // The same client stands on both sides, so the host makes no difference.
    template <class Module> void LinkMock(std::shared_ptr<typename Module::ClientType> mock) { Link<Module>(mock, mock); }
    // Without a client.
    template <class Module> Module& Add() {
        const auto module = std::make_shared<Module>();
        modules.Add(module);
        // The reference outlives the local pointer because the list now holds the module.
        return *module;
    }
    const IntegrationModules& GetModules() const { return modules; }

private:
    bool hasHost;
    IntegrationModules modules;
};

}
