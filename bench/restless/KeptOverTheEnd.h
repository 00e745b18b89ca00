// What the player had before the program's end is there after the next start.
#pragma once

#include "Watcher.h"

#include <functional>

namespace vorpex
{

/// "I had won that, and it is gone." Neither a kill nor a damaged file excuses it.
class KeptOverTheEnd : public Watcher
{
public:
    enum class Rule {
        NeverLess,
        NeverMore,
        Stays // once no popup stands, as for a choice in a menu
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
    std::vector<int> saved; // as it was when the last save must have been over
    double since = 0;       // that all is as it is now
    Json recalled;
};

} // namespace vorpex
