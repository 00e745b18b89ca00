#include "game/session/BubbleGameLogic.h"

#include "game/session/stage/StandIns.h"

namespace vorpex
{

// The static outlives the call, which keeps the returned reference valid; each StandIn and View
// pair has its own.
template <class StandIn, class View> static View& ViewOr(const Ref<View>& view)
{
    static StandIn standIn; // has no state
    return view ? *view : standIn;
}

SessionBoard& BubbleGameLogic::Board() const
{
    return ViewOr<NoBoard>(stage.board);
}

SessionShooter& BubbleGameLogic::Shooter() const
{
    return ViewOr<NoShooter>(stage.shooter);
}

SessionHeader& BubbleGameLogic::Header() const
{
    return ViewOr<NoHeader>(stage.header);
}

SessionFooter& BubbleGameLogic::Footer() const
{
    return ViewOr<NoFooter>(stage.footer);
}

SessionGameplay& BubbleGameLogic::Gameplay() const
{
    return ViewOr<NoGameplay>(stage.gameplay);
}

SessionScreens& BubbleGameLogic::Screens() const
{
    return ViewOr<NoScreens>(stage.screens);
}

SessionPlayfield& BubbleGameLogic::Playfield() const
{
    return ViewOr<NoPlayfield>(stage.playfield);
}

SessionPopups& BubbleGameLogic::Popups() const
{
    return ViewOr<NoPopups>(stage.popups);
}

SessionShop& BubbleGameLogic::Shop() const
{
    return ViewOr<NoShop>(stage.shop);
}

SessionMap& BubbleGameLogic::Map() const
{
    return ViewOr<NoMap>(stage.map);
}

} // namespace vorpex
