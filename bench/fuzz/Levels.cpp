// Level texts: loaded, played on, saved and loaded again. Keep what broke as an example in LevelTextTest.
#include "Entrance.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "platform/base/Format.h"
#include "support/Folders.h"

#include <stdexcept>

namespace vorpex
{
namespace
{

/// Every tenth level, as designers write it and with the further keys of a stored board.
std::vector<std::string> MakeSeeds()
{
    std::vector<std::string> seeds;
    for (int number = 1; number <= 600; number += 10) {
        BubbleBoard board;
        seeds.push_back(ReadFileOrThrow(SourceFolder() / Format("assets/levels/level-{0:D3}.json", number)));
        LoadDataFromJson(board, seeds.back());
        seeds.push_back(SaveDataToJson(board));
    }
    return seeds;
}

void Shoot(BubbleBoard& board, Random& random)
{
    const auto type = BulletBubbleType(random.Range(0, 8));
    BulletBubblePtr shot = BulletBubble::NewBulletOfBulletType(type);
    if (type == BulletBubbleType::Basic)
        shot = std::make_shared<BulletBubbleBasic>(board.GetNextBulletColor());
    EngineHost::Current().isLoadedShotFireball = [type] { return type == BulletBubbleType::Fireball; };
    const float angle = random.Range(-200.0f, 20.0f);
    shot->GetAffectedArea(board, {random.Range(-1, 14), random.Range(-1, 12)}, angle);
    board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, angle), MoveMode::Fire);
}

void Take(const std::string& text)
{
    Random random(std::hash<std::string>()(text));
    EngineHost::Current().random.Seed(random.Next());
    BubbleBoard board;
    if (!LoadDataFromJson(board, text))
        return;
    for (int i = 0; i < 4; ++i)
        Shoot(board, random);
    BubbleBoard again;
    if (!LoadDataFromJson(again, SaveDataToJson(board)))
        throw std::logic_error("A saved board can't be loaded.");
}

} // namespace

const Entrance levels{&MakeSeeds, &Take};

} // namespace vorpex
