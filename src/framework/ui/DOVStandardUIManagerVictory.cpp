// The standard view stack's views for the end of a game.
#include "framework/ui/DOVStandardUIManager.h"

#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/results/DOVResultsController.h"
#include "framework/victory/views/DOVVictoryAnimation.h"
#include "framework/victory/views/DOVVictoryAnimationSequence.h"

namespace vorpex
{

// The banner.

void DOVStandardUIManager::CreateBasicVictoryUI()
{
    // The view starts inactive. It still needs InitializeBasicVictoryAnimation before an animation
    // sequence can use it.
    CreateOnce(youWinAnimUI, PrefabDefs().youWinVictoryAnim, Template::Start::Inactive);
}

void DOVStandardUIManager::InitializeBasicVictoryAnimation()
{
    // The view is tested first, so a call made before the banner exists leaves the flag false and
    // a later call can still run Init. Once Init has run, further calls do nothing.
    if (youWinAnimUI && !std::exchange(isVictoryUIInitialized, true))
        youWinAnimUI->Init(currentLayout, supportedLayouts);
}

std::shared_ptr<KESISequence> DOVStandardUIManager::CreateVictoryAnimationSequence(const ShownVictory& shown)
{
    // Callers must expect null: without a banner there is nothing to animate.
    if (!youWinAnimUI)
        return nullptr;
    return std::make_shared<DOVVictoryAnimationSequence>(*youWinAnimUI, shown, youWinStandardFontSize,
                                                         youWinSmallerFontSize);
}

// The results.

void DOVStandardUIManager::CreateResultsScreen()
{
    CreateOnce(resultsScreen, PrefabDefs().resultsScreenPath, Template::Start::Inactive);
}

void DOVStandardUIManager::InitializeResultsScreen()
{
    InitOnce(resultsScreen);
}

DOVResultsController* DOVStandardUIManager::ShowResultsScreen(Listener<> onTweenInComplete)
{
    // Without a screen the listener is not called and the result is null, so a caller that waits
    // for the tween must check the result.
    if (resultsScreen)
        ShowView(*resultsScreen, {.onViewTweenComplete = std::move(onTweenInComplete)});
    return resultsScreen.Get();
}

void DOVStandardUIManager::DismissResultsScreen(Listener<> onDismiss)
{
    // Here too the listener stays uncalled when there is no screen.
    if (resultsScreen)
        DismissView(*resultsScreen, {.onViewTweenComplete = std::move(onDismiss)});
}

} // namespace vorpex
