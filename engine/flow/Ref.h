// References that read as none from the moment their target is destroyed.
#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <typeinfo>

namespace engine {

struct Life {
    std::uint32_t generation = 1;
};

// Something a Ref can point at. Its Life cell outlives it and is used again with the next generation.
class Mortal {
public:
    Mortal();
    Mortal(const Mortal&) = delete;
    virtual ~Mortal();
    bool Alive() const { return life->generation == generation; }

protected:
    void Retire() {
        if (Alive()) ++life->generation;
    }

private:
    template <class> friend class Ref;
    Life* life;
    std::uint32_t generation;
};

[[noreturn]] void FollowedNothing(const std::type_info& type);

// Following none throws; the failure is logged at the callback or task, and the game goes on.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& to) : Ref(&to) {}
    Ref(T* to) {
        if (!to) return;
        const Mortal* mortal;
        if constexpr (std::derived_from<T, Mortal>) mortal = to;
        else mortal = &dynamic_cast<const Mortal&>(*to); // an interface that components implement
        target = to;
        life = mortal->life;
        generation = mortal->generation;
    }
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : target(other.Get()), life(other.life), generation(other.generation) {}

    explicit operator bool() const { return life->generation == generation; }
    // Also true once its target is gone.
    bool WasSet() const { return life != &nothing; }
    T* Get() const { return *this ? target : nullptr; }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!*this) [[unlikely]]
            FollowedNothing(typeid(T*));
        return target;
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    template <class> friend class Ref;
    static constexpr Life nothing{0};
    T* target = nullptr;
    const Life* life = &nothing;
    std::uint32_t generation = 1;
};

}
