#pragma once

#include "core/tween/KESTweenManager.h"
#include "engine/level/BoardPicture.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/session/SessionFixture.h"

namespace vorpex
{

/// The board on the screen with a session behind it, played frame by frame.
class BoardFixture : public SessionFixture
{
public:
    KESTweenManager& tweens = SceneObject::Create("Tweens").AddComponent<KESTweenManager>();
    BubbleBoardView& board =
        *AssetLibrary::Shared().Load<Template>("game/board/Board")->Instantiate<BubbleBoardView>();

    BoardFixture()
    {
        session().stage.board = board;
        board.DoFirstUpdate();
    }

    /// Puts these bubbles in the place of the level's and shows them.
    void Show(std::string_view picture)
    {
        board.ClearAllBubbleViews();
        *session().ActiveBoardModel() = BoardFrom(picture);
        session().ColorDefinitions().LoadColorSchemeForBoard(*session().ActiveBoardModel(), -1);
        board.GenerateAllBubbleViewsFromModel();
    }
    void Fire(const BulletBubblePtr& shot, float angle = -90)
    {
        if (shot->IsPowerUp()) // some ask which shot is loaded
            session().OnPowerUpToggled(true, shot->GetBulletType());
        session().LaunchBullet(std::make_shared<BoardActionBubbleLaunch>(shot, angle));
    }
    BubbleView& ViewAt(int row, int col) { return *board.GetBubbleViewAt({row, col}); }

    void Play(float seconds)
    {
        constexpr float FRAME = 1.0f / 60;
        for (float time = 0; time < seconds - FRAME / 2; time += FRAME) {
            MainThread::RunPosted();
            World::Current().Step(FRAME);
            tweens.DoUpdate({FRAME, FRAME});
        }
    }
};

} // namespace vorpex
