// A stack from which any element may be taken. It is walked from the top down.
#pragma once
#include <algorithm>
#include <deque>
#include <stdexcept>

namespace app {

// The front of the deque is the top. After pushing A, B, A the walk gives A, B, A, and Remove(A)
// takes the later A and leaves B, A.
template <class T> class UnidirStack {
public:
    int Count() const { return int(items.size()); }
    bool IsEmpty() const { return items.empty(); }
    bool Contains(const T& data) const { return std::ranges::count(items, data) > 0; }

    void Push(T data) { items.push_front(std::move(data)); }
    T Pop() {
        // Peek throws on an empty stack, so pop_front is reached only when there is an element.
        T top = Peek();
        items.pop_front();
        return top;
    }
    // The reference points into the stack; copy the value before that element is removed.
    const T& Peek() const {
        if (IsEmpty()) throw std::logic_error("Стек пуст");
        return items.front();
    }
    const T& PeekPrevious() const {
        // Needs two elements, and the message tells an empty stack from one with a single element.
        if (Count() < 2) throw std::logic_error(IsEmpty() ? "Стек пуст" : "Предыдущий элемент пуст");
        return items[1];
    }
    // The uppermost that is equal.
    bool Remove(const T& data) {
        const auto found = std::ranges::find(items, data);
        if (found == items.end()) return false;
        items.erase(found);
        return true;
    }
    void Clear() { items.clear(); }

    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    std::deque<T> items;
};

}
