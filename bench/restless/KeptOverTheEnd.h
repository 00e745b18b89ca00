#pragma once

#include "Watcher.h"

#include <functional>

namespace vorpex
{

/// What the player had before the program's end is there after the next start. "I had won that, and it is
/// gone." Neither a kill nor a damaged file excuses it.
class KeptOverTheEnd : public Watcher
{
public:
    enum class Rule {
        NeverLess,
        NeverMore,
        Stays // must be equal; not judged while a popup is open
    };
    struct Fact {
        std::string name;
        std::function<int()> value;
        Rule rule = Rule::NeverLess;
    };
    explicit KeptOverTheEnd(std::vector<Fact> argFacts) : facts(std::move(argFacts)), now(facts.size()) {}

    std::string Watch(const Senses& senses) override;
    Json Remember() const override;
    void Recall(const Json& memory) override { recalled = memory; }

private:
    std::string CompareWithLastStart() const;

    std::vector<Fact> facts;
    std::vector<int> now;
    // Of the values since the last certain save: any of them may be on the disk.
    std::vector<int> least;
    std::vector<int> most;
    double since = 0; // the time of the last change
    Json recalled;
};

} // namespace vorpex
