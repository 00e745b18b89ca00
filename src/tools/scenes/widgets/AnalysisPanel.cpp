/*
 * Hands a board and the scoring parameters to a background worker and shows what comes back. Start
 * clears the panel first, so a run never begins beside an old graph. Nothing of the result appears
 * until the owner calls Poll.
 */
#include "tools/scenes/widgets/AnalysisPanel.h"

#include "engine/solver/BubbleBoardAnalysis.h"
#include "game/session/BubbleScore.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"

namespace vorpex
{

VORPEX_COMPONENT(AnalysisPanel);

void AnalysisPanel::Start(const BubbleBoard& board, AnalysisWorker::Purpose purpose)
{
    Clear();
    currAnalysisText->SetText("Analyzing...");
    worker.Start(board, *BubbleToolsDefinitions::instance()->scoringParameters, purpose);
}

void AnalysisPanel::Clear()
{
    worker.Abandon();
    currAnalysisText->SetText({});
    progress->fillAmount = 0;
    bubblesClearedGraphTransform->DestroyChildren();
}

// The bar falls back to 0 as soon as the worker is no longer waiting. A result without an analysis
// is dropped, and the text stays as it was.
std::optional<AnalysisWorker::Result> AnalysisPanel::Poll()
{
    std::optional<AnalysisWorker::Result> result = worker.TakeResult();
    progress->fillAmount = worker.IsWaiting() ? worker.Progress() : 0;
    if (!result || !result->analysis)
        return std::nullopt;
    Show(*result->analysis);
    return result;
}

// The bars share the width equally: with four heights each takes 0.25, and the third spans 0.5 to
// 0.75. The lower limit of 1 avoids dividing by zero for an empty graph.
void AnalysisPanel::Show(const BubbleBoardAnalysis& analysis)
{
    currAnalysisText->SetText(analysis.ToString());
    bubblesClearedGraphTransform->DestroyChildren();
    const std::vector<float> heights = analysis.GetBubblesClearedGraph();
    const float width = 1 / static_cast<float>(std::max<std::size_t>(heights.size(), 1));
    float left = 0;
    for (const float height : heights) {
        SceneObject& bar = barTemplate->Instantiate(bubblesClearedGraphTransform.Get());
        bar.GetRectTransform()->SetAnchors({left, 0}, {left + width, height});
        left += width;
    }
}

void AnalysisPanel::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, currAnalysisText, progress, bubblesClearedGraphTransform, barTemplate);
}

} // namespace vorpex
