/*
 * Declares the core classes by name, so that headers that only point or refer to them needn't
 * include the full definitions.
 */
#pragma once

namespace vorpex
{
class KESAppManager;
class KESAppScreenManager;
class KESCountdownTimer;
class KESCountupTimer;
class KESDictionaryStorage;
class KESFrameRateLimiter;
class KESFrameTimer;
class KESIStorageReader;
class KESIStorageWriter;
class KESInputManager;
class KESIntervalTimer;
class KESMockTimer;
class KESPlayerPrefs;
class KESTimerBase;
class KESTimerManager;
} // namespace vorpex
