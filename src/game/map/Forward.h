/*
 * Declares the level map's classes by name, so that headers can refer to them without including
 * their definitions.
 */
#pragma once

namespace vorpex
{

class BubbleProceduralVerticalScroller;
class BubbleSagaMap;
class BubbleSagaMapDefinitions;
class BubbleSagaMapFooterController;
class BubbleSagaMapHeaderController;
class BubbleSagaMapLevelNode;
class BubbleSagaMapPathSegment;
class BubbleSagaMapScrollerElement;
class BubbleVerticalScrollerElement;
class MapScenery;
class VerticalScrollerElement;

} // namespace vorpex
