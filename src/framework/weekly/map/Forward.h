/*
 * Declares the event map's classes by name, so that a header can hold pointers or references to
 * them without including their full definitions.
 */
#pragma once

namespace vorpex
{
class DOVEventMapTheme;
class DOVSagaMapBlocker;
class DOVSagaMapBlockerTheme;
class DOVSagaMapConfigData;
class DOVSagaMapDefinitions;
class DOVSagaMapLevelMarker;
class DOVSagaMapLevelNode;
class DOVSagaMapPathSegment;
class DOVSagaMapProceduralVerticalScroller;
class DOVSagaMapScreenController;
class DOVSagaMapScrollerElement;
class DOVSagaMapWeeklyEventsConfigData;
class DOVSagaMapWorldSpaceController;
class DOVSagaMapWorldSpaceScrollView;

} // namespace vorpex
