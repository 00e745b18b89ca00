/*
 * Changes a bubble's effector in place when it already has one of the painted type, and replaces
 * whatever else it has.
 */
#include "tools/scenes/painting/EffectorPainting.h"

#include "engine/bubbles/BubbleEffector.h"

namespace vorpex
{

void CycleEffector(BubbleEffector& effector)
{
    if (auto* counter = dynamic_cast<BubbleEffectorCounter*>(&effector))
        counter->SetCounterValue(counter->counterValue > 1 ? counter->counterValue - 1
                                                           : BubbleEffectorCounter::STARTING_COUNT);
    else if (auto* cage = dynamic_cast<BubbleEffectorBoolean*>(&effector))
        cage->canBeMatched = !cage->canBeMatched;
}

void PaintEffector(Bubble& bubble, BubbleType effectorType)
{
    BubbleEffectorPtr effector = bubble.GetEffector(effectorType);
    if (effector)
        CycleEffector(*effector);
    else
        effector = BubbleEffector::NewEffectorOfBubbleType(effectorType);
    // The loop also removes the effector that was just cycled; the local variable still holds it,
    // so it goes back on with its new state.
    while (const BubbleEffectorPtr top = bubble.GetTopEffector())
        bubble.RemoveEffector(top);
    bubble.AddEffector(effector);
}

} // namespace vorpex
