#pragma once

#include "platform/base/Referable.h"

namespace vorpex
{

class SessionBoard;
class SessionFooter;
class SessionGameplay;
class SessionHeader;
class SessionMap;
class SessionPlayfield;
class SessionPopups;
class SessionScreens;
class SessionShooter;
class SessionShop;

/// Who shows the level session. The session knows its views by these interfaces only. For a view that is
/// missing, the session uses its stand-in from StandIns.h.
struct SessionStage {
    Ref<SessionBoard> board;
    Ref<SessionShooter> shooter;
    Ref<SessionHeader> header;
    Ref<SessionFooter> footer;
    Ref<SessionGameplay> gameplay;
    Ref<SessionScreens> screens;
    Ref<SessionPlayfield> playfield;
    Ref<SessionPopups> popups;
    Ref<SessionShop> shop;
    Ref<SessionMap> map;
};

} // namespace vorpex
