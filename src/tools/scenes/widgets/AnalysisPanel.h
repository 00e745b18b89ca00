#pragma once

#include "platform/scene/Template.h"
#include "tools/analysis/AnalysisWorker.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// Runs a level's analysis in the background and shows it: progress, figures, and a bar for each shot.
class AnalysisPanel : public Component
{
public:
    /// Abandons the previous run.
    void Start(const BubbleBoard& board, AnalysisWorker::Purpose purpose = AnalysisWorker::Purpose::Analysis);
    /// Abandons the run and empties the panel. Call it when the board is replaced.
    void Clear();
    /// Call it in each frame. Once the run has finished, shows its result and returns it.
    std::optional<AnalysisWorker::Result> Poll();
    bool IsWaiting() const { return worker.IsWaiting(); }
    /// Waits for the run, mostly for less than a second. `Poll` then has its result.
    void Finish() { worker.Finish(); }

    void Show(const BubbleBoardAnalysis& analysis);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> currAnalysisText;
    Ref<Image> progress;
    Ref<SceneObject> bubblesClearedGraphTransform;
    std::shared_ptr<Template> barTemplate;
    AnalysisWorker worker;
};

} // namespace vorpex
