// The daily challenge's classes, for headers that only point at them.
#pragma once

#include <memory>

namespace vorpex
{

class DOVDailyChallengeArchives;
class DOVDailyChallengeAudioHooks;
class DOVDailyChallengeDayIcon;
class DOVDailyChallengeImagesConfig;
class DOVDailyChallengeSolvedIcon;
class DOVDailyChallengeThemeConfig;
class DOVThemedDailyChallengeUI;
class DOVTrophyMeterView;
class DOVTrophyMonthConfig;
class DOVTrophyViewProxy;
class KESITimeProvider;
class Template;
class Texture;
template <class T> class KESAsset;

/// Gives its asset back to the bundle when the last copy goes.
using TextureHandle = std::shared_ptr<KESAsset<Texture>>;
using TemplateHandle = std::shared_ptr<KESAsset<Template>>;

} // namespace vorpex
