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

/// Workers make drafts in any order, but drafts are accepted in the levels' order. One that turns out to look
/// like a level accepted meanwhile goes back, and its search goes on.
class LevelWorkshop
{
public:
    explicit LevelWorkshop(const LibraryWork& work) : work(work), drafts(work.orders.size())
    {
        for (const auto& [number, board] : work.standingLevels)
            outlines.emplace_back(board);
        for (std::size_t place = 0; place < drafts.size(); ++place) {
            drafts[place].level.order = work.orders[place];
            waiting.insert(place);
        }
    }

    void Work()
    {
        std::unique_lock lock(mutex);
        while (!waiting.empty()) {
            Draft& draft = drafts[waiting.extract(waiting.begin()).value()];
            const std::vector<Outline> taken = outlines;
            lock.unlock();
            if (draft.level.order.job)
                Generate(draft, taken);
            else
                Adopt(work.standingLevels.at(draft.level.order.number).Clone(), draft.level);
            lock.lock();
            draft.isReady = true;
            AcceptReadyDrafts();
        }
    }

    std::vector<MadeLevel> TakeLevels()
    {
        std::vector<MadeLevel> levels;
        for (Draft& draft : drafts)
            levels.push_back(std::move(draft.level));
        return levels;
    }

private:
    static constexpr int MAX_ATTEMPTS = 10'000;

    struct Draft {
        MadeLevel level;
        int numAttempts = 0;
        bool isReady = false;
    };

    static bool IsTaken(const BubbleBoard& board, const std::vector<Outline>& taken)
    {
        const Outline outline(board);
        return std::ranges::any_of(taken, [&](const Outline& other) { return outline.IsLike(other); });
    }

    /// Looks at an attempt's board before any bot spends time on it.
    static bool IsPromising(const LevelOrder& order, std::uint64_t seed, const std::vector<Outline>& taken)
    {
        const SeededGeneration seeded(order.job->parameters, seed);
        BubbleBoard board;
        LevelGeneration::RunPhases(board, order.job->parameters.phasesList);
        return std::ranges::includes(board.GetContainingBubbleTypes(), order.kinds) && !IsTaken(board, taken);
    }

    bool Adopt(BubbleBoard board, MadeLevel& level) const
    {
        if (level.order.keepsShots) {
            level.balance.stars = FindStars(board, level.order, work.scoring);
            return true;
        }
        const auto balance = FindBalance(board, level.order, work.scoring, level.problem);
        if (!balance)
            return false;
        level.problem.clear();
        level.balance = *balance;
        level.board = std::move(board);
        level.board.isChallengeLevel = level.order.isChallenge;
        level.board.cachedAnalysis.reset();
        balance->ApplyTo(level.board);
        return true;
    }

    void Generate(Draft& draft, const std::vector<Outline>& taken) const
    {
        MadeLevel& level = draft.level;
        level.problem = "no board is new and has room for its kinds";
        while (draft.numAttempts < MAX_ATTEMPTS) {
            const std::uint64_t seed = level.order.seed + draft.numAttempts++;
            if (!IsPromising(level.order, seed, taken))
                continue;
            const auto board = LevelGeneration::TryGenerateLevel(*level.order.job, seed);
            if (!board)
                level.problem = BubbleBoardQuickAnalyzer::lastRejectionReason();
            else if (Adopt(AsLoaded(*board), level))
                return;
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
        for (; numAccepted < drafts.size() && drafts[numAccepted].isReady; ++numAccepted) {
            Draft& draft = drafts[numAccepted];
            if (draft.level.order.job && draft.level.problem.empty()) {
                if (IsTaken(draft.level.board, outlines)) {
                    draft.isReady = false;
                    waiting.insert(numAccepted);
                    return;
                }
                outlines.emplace_back(draft.level.board);
            }
            if (work.onProgress)
                work.onProgress(static_cast<int>(numAccepted) + 1);
        }
    }

    const LibraryWork& work;
    std::mutex mutex; // for all below, except the level in a draft that a worker has taken
    std::vector<Draft> drafts;
    std::set<std::size_t> waiting;
    std::size_t numAccepted = 0;
    std::vector<Outline> outlines;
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
