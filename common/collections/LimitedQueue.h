// A queue that forgets its oldest entries.
// Only its test uses it today.
#pragma once
#include <deque>
#include <optional>

namespace common {

template <class T> class LimitedQueue {
public:
    explicit LimitedQueue(int limit) : Limit(limit) {}

    int Limit; // a lower one takes effect at the next Enqueue

    void Enqueue(T item) {
        items.push_back(std::move(item));
        while (!items.empty() && Count() > Limit) items.pop_front();
    }

    std::optional<T> Dequeue() {
        if (items.empty()) return std::nullopt;
        T oldest = std::move(items.front());
        items.pop_front();
        return oldest;
    }

    const T* Peek() const { return items.empty() ? nullptr : &items.front(); }
    int Count() const { return int(items.size()); }
    void Clear() { items.clear(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    std::deque<T> items;
};

}
