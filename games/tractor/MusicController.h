// The music is a chain of short clips: an intro, a plain cycle, and then the themes of the child's paint and animal in turn.
#pragma once
#include "engine/scene/Object.h"
#include <deque>

namespace tractor {

class MusicChain {
public:
    std::string Next();
    void EnterLoop(std::vector<std::string> themes) { loop = std::move(themes); }
    bool IsLooped() const { return !loop.empty(); }
    void FinishLoop();

private:
    std::deque<std::string> once{"intro"};
    std::vector<std::string> loop;
    std::size_t turn = 0;
};

class MusicController : public engine::Component {
public:
    engine::Task<> Play();

    MusicChain chain;
};

}
