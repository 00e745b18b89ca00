// Leagues. A league game is a deal whose score, with a bonus for winning, is held against a bot's.
#include "core/localization/LocKeys.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "samples/features/SampleAvatars.h"
#include "samples/features/SampleLeagueResults.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

// The asset is its own set of bot parameters. That is why Settle can cast what the manager hands
// out back to this type and draw a score from it.
class SampleBotTuning : public DOVLeaguesBotParametersAsset, public DOVILeaguesBotParameters
{
public:
    int DrawScore(Random& random) const
    {
        constexpr int MOVE = SampleDeal::POINTS_FOR_MOVE;
        // Draws a number of moves and multiplies, so a bot's score is a whole number of moves, as
        // a player's is. Were a move worth 50 and the limits 120 and 300, the arguments would be 2
        // and 7: the division rounds the lower limit down to 100, and the + 1 is there to keep 300
        // within reach.
        return MOVE * random.Range(lowestScore / MOVE, highestScore / MOVE + 1);
    }
    const DOVILeaguesBotParameters& GetBotParameters() const override { return *this; }
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, lowestScore, highestScore); }

private:
    int lowestScore = 0;
    int highestScore = 0;
};
VORPEX_DATA_ASSET(SampleBotTuning);

// Carries just what the ranking asks for. Names and avatars come from the manager's participants
// instead.
struct SampleLeaguePlayer : DOVILeaguesPlayer {
    int score;
    bool isHuman;

    SampleLeaguePlayer(int argScore, bool argIsHuman) : score(argScore), isHuman(argIsHuman) {}
    int GetTotalScore() const override { return score; }
    bool IsHumanPlayer() const override { return isHuman; }
};

class SampleLeagues : public SampleFeature
{
public:
    // A win at 300 points goes into the ranking as 1300. A loss goes in as 0, whatever had been
    // scored before it.
    static constexpr int WIN_BONUS = 1000;

    ManagerOrder Managers() const override { return {&SLOT_OF<DOVLeaguesManager>, 1}; }
    void LaunchUrl(const std::string& validUrl) override
    {
        DOVLeaguesManager::AttemptRestoreFromUrl(validUrl);
    }
    void OnWon(SampleEnding& ending) override { End(SampleDeal::instance->score() + WIN_BONUS, ending); }
    void OnLost(SampleEnding& ending) override { End(0, ending); }

    void AddPlayMenuButtons(std::vector<DOVPlayButtonConfig>& buttons) override
    {
        buttons.push_back({.labelLocKey = LocKey::SAMPLE_LEAGUE, .icon = icon, .clickAction = [] {
                               Leagues().uiManager->ShowLeaguesHubUI();
                           }});
    }

    void AddStatistics(DOVListViewEntryModels& entries) override
    {
        entries.push_back(SampleRows::Number(LocKey::SAMPLE_LEAGUE_MOST_POINTS,
                                             [] { return Leagues().GetPlayersHighestEarnedRating(); }));
    }
    void ResetStatistics() override { Leagues().ResetPlayersHighestEarnedRating(); }

    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, icon, resultsScreen);
    }

private:
    static DOVLeaguesManager& Leagues() { return *DOVLeaguesManager::instance; }

    void End(int score, SampleEnding& ending) const
    {
        // Wins and losses of deals that this feature did not deal arrive here too, and must not
        // move the league's points.
        if (!SampleDeal::instance->IsDealtBy(*this))
            return;
        // The capture calls Settle at once, as the deal ends, and the action merely shows the
        // stored outcome later. Were Settle called inside the action, the league would stay
        // unsettled until the screen's turn came.
        const auto show = [source = resultsScreen, outcome = Settle(score)](const Listener<>& done) {
            SampleUIManager::Get().InstantiateMultiLayoutUI<SampleLeagueResults>(source)->Show(outcome, done);
        };
        ending.results.push_back(std::make_shared<KESSequenceableAction>(show));
    }

    /// Lets the bots play, and gives everybody their points.
    static SampleLeagueOutcome Settle(int score)
    {
        DOVLeaguesManager& leagues = Leagues();
        // The player's entry goes first, and the rest of the method counts on it: table.front() is
        // the player below. The table must have its full length before pointers into it are taken,
        // since growing a vector can move its entries.
        std::vector<SampleLeaguePlayer> table{{score, true}};
        // Bots need SampleBotTuning as their parameters; the reference cast throws std::bad_cast
        // for another type.
        for (const DOVILeaguesBotParameters* bot : leagues.GetBotsForNewGame())
            table.emplace_back(dynamic_cast<const SampleBotTuning&>(*bot).DrawScore(leagues.random), false);

        SampleLeagueOutcome outcome;
        DOVLeaguesManager::Players players;
        for (const auto& participant : leagues.GetActiveParticipants()) {
            // The number of players so far is also the index of the next table entry: 0 for the
            // first participant, 1 for the second. The participants must therefore start with the
            // human and number no more than the table's entries, because the index is not checked.
            players.push_back(&table[players.size()]);
            outcome.scores.push_back(players.back()->GetTotalScore());
            outcome.avatars.push_back(participant->isHumanPlayer ? leagues.GetUsersCurrAvatar()
                                                                 : participant->avatar);
        }
        // Ranking returns participants, not table entries, which is how the headline gets at the
        // winner's name. There must be at least one, as front() needs an entry.
        const auto winner = leagues.GetRankedLeaguesPlayersByTotalScores(players).front();
        outcome.headline = winner->isHumanPlayer
                               ? LocStringExtentions::Get(LocKey::DOV_YOU_WON)
                               : LocStringExtentions::Format(LocKey::SAMPLE_LEAGUE_X_WON, winner->name);
        // Worked out before the update below applies this game's result to the standings.
        outcome.points = leagues.GetPointsForPlayer(table.front(), players);
        leagues.UpdateLeaguesPointsForGameResult(players);
        // Comes last because headline and avatars are taken from this game's participants. The
        // outcome holds its own strings, scores and sprite pointers, so it does not depend on them
        // afterwards.
        leagues.OnLeaguesGameCompleted();
        return outcome;
    }

    std::shared_ptr<Sprite> icon;
    std::shared_ptr<Template> resultsScreen;
};
VORPEX_COMPONENT(SampleLeagues);

/// Stands on the feature's object. The deal goes on behind the hub, so there is nothing to resume.
class SampleLeaguesManager : public DOVLeaguesManager
{
public:
    // Naming the feature as the dealer is what makes IsDealtBy true for this deal, both in the
    // queries below and in SampleLeagues::End.
    void DealNextLeaguesGame() override { SampleDeal::instance->Deal(Feature()); }
    bool IsCurrentDealLeaguesGame() const override { return SampleDeal::instance->IsDealtBy(Feature()); }
    bool IsLeaguesGameActive() const override
    {
        return IsCurrentDealLeaguesGame() && SampleDeal::instance->IsInProgress();
    }

    std::string GetUsersCurrentName() const override { return SampleAvatars::Get().Name(); }
    std::shared_ptr<Sprite> GetUsersCurrAvatar() const override { return SampleAvatars::Get().Avatar(); }
    void ShowAvatarSelectorView() override { SampleAvatars::Get().ShowSelector(); }
    std::shared_ptr<Sprite> GetAvatarForUniqueBotId(int id) const override
    {
        const auto* bot = FindParticipantDefinitionFromConfig(id);
        // An id that the configuration does not know gives null, so callers have to cope with
        // having no sprite.
        return bot ? bot->GetAvatar() : nullptr;
    }

    void DoFirstUpdate() override
    {
        DOVLeaguesManager::DoFirstUpdate();
        // The hub shows the name and avatar that SampleAvatars owns, so it is refreshed whenever
        // they change.
        SampleAvatars::Get().onChanged += Bind<&SampleLeaguesManager::ShowPlayer>(*this);
    }

private:
    // SampleLeagues has to be on the same object, as the result is dereferenced unchecked.
    SampleLeagues& Feature() const { return *Object().GetComponent<SampleLeagues>(); }
    void ShowPlayer()
    {
        uiManager->UpdateLeaguesAvatarUINickname(GetUsersCurrentName());
        uiManager->RefreshHubUI({});
    }
};
VORPEX_COMPONENT(SampleLeaguesManager);

} // namespace vorpex
