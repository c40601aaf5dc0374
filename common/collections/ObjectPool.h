// Keeps objects for reuse, and makes a new one when none is left. Any thread may take and put.
// Only its test uses it today.
#pragma once
#include <functional>
#include <mutex>
#include <vector>

namespace common {

template <class T> class ObjectPool {
public:
    explicit ObjectPool(std::function<T()> objectGenerator, int poolCapacity = 0) : generate(std::move(objectGenerator)) {
        for (int made = 0; made < poolCapacity; made++) spare.push_back(generate());
    }

    T GetObject() {
        std::unique_lock held(lock);
        if (spare.empty()) {
            held.unlock();
            return generate();
        }
        T item = std::move(spare.back());
        spare.pop_back();
        return item;
    }

    // The object is kept as it is: resetting it is the caller's work.
    void PutObject(T item) {
        const std::lock_guard held(lock);
        spare.push_back(std::move(item));
    }

    int Count() const {
        const std::lock_guard held(lock);
        return int(spare.size());
    }

private:
    const std::function<T()> generate;
    mutable std::mutex lock;
    std::vector<T> spare;
};

}
