// The words of the analytics events about rewarded videos.
#pragma once

namespace vorpex::KESRewardedAdEventKeys
{

namespace Events
{

inline constexpr const char* RV_REQUESTED_EVENT = "RVRequested";
inline constexpr const char* RV_CLICKED_EVENT = "RVClicked";
inline constexpr const char* RV_STARTED_EVENT = "RVStarted";
// The text sent says Completed where the constant says FINISHED; look for RVCompleted in the
// analytics.
inline constexpr const char* RV_FINISHED_EVENT = "RVCompleted";
inline constexpr const char* RV_REWARDED_EVENT = "RVRewarded";
inline constexpr const char* RV_SKIPPED_EVENT = "RVSkipped";
inline constexpr const char* RV_FAILED_EVENT = "RVFailed";

} // namespace Events

namespace Parameters
{

inline constexpr const char* RV_WATCH_COUNT = "RV_Watched";
inline constexpr const char* ENTRY_POINT = "Entry_Point";
inline constexpr const char* PROMPT_REASON = "Prompt_Reason";
// The bare amount as a number, such as 5.
inline constexpr const char* RV_GAINED_REWARD_VAL = "Gained_Reward";
// Type and amount joined by an underscore: BUBBLES and 5 give BUBBLES_5.
inline constexpr const char* RV_REWARD_DETAIL = "Reward_Detail";
// KESRewardedAdEventHandler adds this to RVFailed alone.
inline constexpr const char* RV_FAILED_REASON = "Failed_Reason";
inline constexpr const char* RV_EVENT_TIER = "rv_event_tier";
// Written in lower case, unlike Entry_Point; keys must match letter for letter. In RVRewarded the
// count already includes the video just rewarded.
inline constexpr const char* RV_WATCHED_CURRENT_SESSION = "rv_watched_current_session";

} // namespace Parameters

} // namespace vorpex::KESRewardedAdEventKeys
