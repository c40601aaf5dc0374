#include "engine/device/SpareMemory.h"
#include "engine/base/Heap.h"
#include "engine/device/Pace.h"
#include "engine/scene/Engine.h"
#include <link.h>
#include <malloc.h>
#include <sys/mman.h>

namespace engine {

// A library's code comes back from its file as it is run. Most of that of web pages and of the making of shaders does not: a
// hundred megabytes. The program's own stays, since a debugger may have written into it.
static int DropCode(dl_phdr_info* library, std::size_t, void*) {
    const std::span segments(library->dlpi_phdr, library->dlpi_phnum);
    const auto isWritten = [&](const ElfW(Phdr) & segment) { // while it was loaded
        if (segment.p_type != PT_DYNAMIC) return false;
        const auto* entry = reinterpret_cast<const ElfW(Dyn)*>(library->dlpi_addr + segment.p_vaddr);
        while (entry->d_tag != DT_NULL && entry->d_tag != DT_TEXTREL) ++entry;
        return entry->d_tag == DT_TEXTREL;
    };
    if (!*library->dlpi_name || std::ranges::any_of(segments, isWritten)) return 0;
    const std::size_t page = std::size_t(getpagesize());
    for (const ElfW(Phdr) & segment : segments) {
        if (segment.p_type != PT_LOAD || segment.p_flags & PF_W) continue;
        const std::size_t start = (library->dlpi_addr + segment.p_vaddr) / page * page;
        madvise(reinterpret_cast<void*>(start), library->dlpi_addr + segment.p_vaddr + segment.p_memsz - start, MADV_DONTNEED);
    }
    return 0;
}

// What comes after a game or a page first takes as much again, and gives most of it back within some seconds.
constexpr double secondsToSettle = 5;

void SpareMemory::FrameEnded() {
    const Engine& engine = Engine::Current();
    const bool now = engine.Scopes().size() > 1;
    if (std::exchange(inGame, now) != now) {
        KeepLargeBlocks(now);
        if (!now) malloc_trim(0);
    }
    // It takes longer than a frame, so it waits until nobody touches.
    const double time = engine.App().GetClock().realTime;
    if (inGame || engine.Get<Pace>().Hurries()) trimsAgainAt = time + secondsToSettle;
    if (time < trimsAgainAt) return;
    trimsAgainAt = INFINITY;
    malloc_trim(0);
    dl_iterate_phdr(DropCode, nullptr);
}

}
