#include "tools/maker/LibraryMaker.h"

#include "tools/analysis/BubbleBoardQuickAnalyzer.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/maker/Outline.h"

#include <mutex>
#include <thread>

namespace vorpex
{
namespace
{

/// Workers make drafts in any order, but drafts are accepted in the levels' order. One whose boards turn out
/// to look like a level accepted meanwhile goes back, and its search goes on.
class LevelWorkshop
{
public:
    explicit LevelWorkshop(const LibraryWork& argWork) : work(argWork)
    {
        for (const auto& [number, board] : argWork.standingLevels)
            looks.push_back(LookOf(number, board));
        for (const LevelOrder& order : argWork.orders) {
            waiting.insert(drafts.size());
            drafts.push_back({order});
        }
    }

    void Work()
    {
        std::unique_lock lock(mutex);
        while (!waiting.empty()) {
            Draft& draft = drafts[waiting.extract(waiting.begin()).value()];
            const std::vector<Look> taken = looks;
            lock.unlock();
            if (draft.order.job)
                Generate(draft, taken);
            else
                Judge(work.standingLevels.at(draft.order.number).Clone(), draft);
            lock.lock();
            draft.isReady = true;
            AcceptReadyDrafts();
        }
    }

    std::vector<MadeLevel> TakeLevels() { return std::move(levels); }

private:
    struct Draft {
        LevelOrder order;
        std::vector<MadeLevel> candidates{}; // passed all tests
        std::string problem{};               // of the last board that didn't
        int numAttempts = 0;
        bool isReady = false;

        bool HasChoice() const
        {
            constexpr std::size_t MANY = 4;
            constexpr int MAX_ATTEMPTS = 1200;
            constexpr int MAX_ATTEMPTS_FOR_A_BETTER_ONE = 200;
            return candidates.size() >= MANY ||
                   numAttempts >= (candidates.empty() ? MAX_ATTEMPTS : MAX_ATTEMPTS_FOR_A_BETTER_ONE);
        }
    };

    /// What players remember of a level.
    struct Look {
        int number = 0;
        Outline outline;
        Outline opening;
        std::set<std::string> motifs;

        bool IsLike(const Look& other) const
        {
            constexpr int LEVELS_TO_FORGET = 6;
            const auto isTheirs = [&](const std::string& motif) { return other.motifs.contains(motif); };
            return outline.IsLike(other.outline) || (std::abs(number - other.number) <= LEVELS_TO_FORGET &&
                                                     std::ranges::any_of(motifs, isTheirs));
        }
    };

    Look LookOf(int number, const BubbleBoard& board) const
    {
        Look look{number, Outline(board), Outline::OfOpening(board)};
        std::ranges::set_intersection(board.generatorSegmentsUsed, work.motifs,
                                      std::inserter(look.motifs, look.motifs.end()));
        return look;
    }

    bool IsTaken(int number, const BubbleBoard& board, const std::vector<Look>& taken) const
    {
        const Look look = LookOf(number, board);
        return std::ranges::any_of(taken, [&](const Look& other) { return look.IsLike(other); });
    }

    /// Looks at an attempt's board before any bot spends time on it.
    bool IsPromising(const LevelOrder& order, std::uint64_t seed, const std::vector<Look>& taken) const
    {
        const SeededGeneration seeded(order.job->parameters, seed);
        BubbleBoard board;
        LevelGeneration::RunPhases(board, order.job->parameters.phasesList);
        const std::set<BubbleType> kinds = board.GetContainingBubbleTypes();
        return std::ranges::includes(kinds, order.kinds) && std::ranges::includes(order.knownKinds, kinds) &&
               !IsTaken(order.number, board, taken);
    }

    void Judge(BubbleBoard board, Draft& draft) const
    {
        std::optional<Balance> balance;
        if (draft.order.keepsShots)
            balance = {.stars = FindStars(board, draft.order, work.scoring)};
        else
            balance = FindBalance(board, draft.order, work.scoring, draft.problem);
        if (!balance)
            return;
        board.isChallengeLevel = draft.order.isChallenge;
        board.cachedAnalysis.reset();
        balance->ApplyTo(board);
        draft.candidates.push_back({.order = draft.order, .board = std::move(board), .balance = *balance});
    }

    void Generate(Draft& draft, const std::vector<Look>& taken) const
    {
        draft.problem = "no board is new and has room for its kinds";
        while (!draft.HasChoice()) {
            const std::uint64_t seed = draft.order.seed + draft.numAttempts++;
            if (!IsPromising(draft.order, seed, taken))
                continue;
            if (const auto board = LevelGeneration::TryGenerateLevel(*draft.order.job, seed))
                Judge(AsLoaded(*board), draft);
            else
                draft.problem = BubbleBoardQuickAnalyzer::lastRejectionReason();
        }
    }

    /// Games depend on the order in which a board's cells were filled, and loading fills them row by row.
    static BubbleBoard AsLoaded(const BubbleBoard& board)
    {
        BubbleBoard copy = board.Clone();
        copy.generatorSegmentsUsed = board.generatorSegmentsUsed;
        BubbleBoard loaded;
        LoadDataFromJson(loaded, SaveDataToJson(copy));
        return loaded;
    }

    void AcceptReadyDrafts()
    {
        for (; levels.size() < drafts.size() && drafts[levels.size()].isReady; ReportProgress()) {
            Draft& draft = drafts[levels.size()];
            if (draft.order.job) {
                std::erase_if(draft.candidates, [&](const MadeLevel& level) {
                    return IsTaken(level.order.number, level.board, looks);
                });
                if (!draft.HasChoice()) {
                    draft.isReady = false;
                    waiting.insert(levels.size());
                    return;
                }
            }
            if (draft.candidates.empty()) {
                levels.push_back({.order = draft.order, .problem = draft.problem});
                continue;
            }
            const auto appeal = [this](const MadeLevel& level) {
                constexpr double COST_OF_A_KNOWN_OPENING = 40;
                return level.balance.Appeal() - (OpensLikeANeighbor(level) ? COST_OF_A_KNOWN_OPENING : 0);
            };
            levels.push_back(std::move(*std::ranges::max_element(draft.candidates, {}, appeal)));
            draft.candidates.clear();
            if (draft.order.job)
                looks.push_back(LookOf(draft.order.number, levels.back().board));
        }
    }

    /// Boards with the same lower half look like the same level until the player has cleared it.
    bool OpensLikeANeighbor(const MadeLevel& level) const
    {
        constexpr int LEVELS_IN_CHAPTER = 50;
        const Look own = LookOf(level.order.number, level.board);
        return std::ranges::any_of(looks, [&](const Look& other) {
            return std::abs(own.number - other.number) <= LEVELS_IN_CHAPTER &&
                   own.opening.IsLike(other.opening);
        });
    }

    void ReportProgress() const
    {
        if (work.onProgress)
            work.onProgress(static_cast<int>(levels.size()));
    }

    const LibraryWork& work;
    std::mutex mutex; // for all below, except a draft that a worker has taken
    std::vector<Draft> drafts;
    std::set<std::size_t> waiting;
    std::vector<MadeLevel> levels; // accepted, in the orders' order
    std::vector<Look> looks;       // of all levels that stand
};

} // namespace

std::vector<MadeLevel> MakeLevels(const LibraryWork& work)
{
    LevelWorkshop workshop(work);
    std::vector<std::jthread> workers;
    for (int i = 0; i < std::max(1, work.numThreads); ++i)
        workers.emplace_back(&LevelWorkshop::Work, &workshop);
    workers.clear(); // joins them
    return workshop.TakeLevels();
}

} // namespace vorpex
