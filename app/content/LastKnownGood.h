// What servers send is on trial until a start that used it has arrived at the catalog. Of each document, such as the answer
// about experiments or a list of games, the device keeps the text with which a start has last arrived. The start after one that
// never got there runs on those texts, and the next on what is packaged alone. For the main thread.
#pragma once
#include "engine/storage/JsonRecord.h"
#include <filesystem>
#include <functional>
#include <map>

namespace app {

class LastKnownGood {
public:
    using Text = const std::string&;
    // Whether a text is a document of its kind.
    using Reads = std::function<bool(Text)>;
    // After a start went wrong with a text, it is not used for so long. Then it gets another try: the fault may lie elsewhere.
    static constexpr int restHours = 24;

    // Without a folder nothing outlasts the program.
    explicit LastKnownGood(std::filesystem::path folder = {});
    std::function<double()> clock = [] { return 0.; }; // in seconds

    void StartBegins();
    // The catalog stands, or a game or question that leads to it: nobody can say any more that the start went wrong.
    void StartHasArrived();
    // Somebody closes the app before the start has arrived. If it took no longer than usual, that says nothing about the texts.
    // Otherwise it may have hung: the longer it took, and the more often that happens, the sooner it counts as one in vain.
    void StartIsCutShort();

    // The text to run on. None stands for what is packaged.
    std::optional<std::string> Choose(Text name, const std::optional<std::string>& newest, const Reads& reads);
    // For a text that comes while the app runs. False if it has to wait for its next trial, as in a start after one in vain.
    bool TryUse(Text name, Text newest);
    // The next start still runs on what it finds, but not on the text of before.
    void Forget(Text name);

private:
    struct Document {
        std::string good, refused; // the second as its hash
        std::int64_t goodAt = 0, refusedAt = 0;
        void Describe(engine::JsonMembers& members);
    };

    struct Starts {
        double inVain = 0; // since the last one that arrived
        double usualSeconds = patience;
        void Describe(engine::JsonMembers& members);
    };
    static constexpr double patience = 5; // seconds, for which a start may be slower than usual

    bool Rests(const Document& document, Text newest) const;
    void Refuse(Document& document, Text newest);
    void Save() const;
    void KeepStarts(double inVain) const;

    const std::filesystem::path folder;
    std::map<std::string, Document> documents;
    std::map<std::string, std::string> inUse;
    Starts starts; // before this one
    int startsInVain = 0;
    double began = 0;
    bool arrived = false;
};

}
