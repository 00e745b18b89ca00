#pragma once

#include "services/support/KESCustomerServiceManager.h"

namespace vorpex
{

/// The support desk of this game: its facts for the support team, and the badge for their replies.
class BubbleCustomerServiceManager : public KESCustomerServiceManager, public KESICustomerServiceEventHandler
{
public:
    static Ref<BubbleCustomerServiceManager> gameInstance()
    {
        return dynamic_cast<BubbleCustomerServiceManager*>(instance.Get());
    }

    /// Call before opening the desk: coins and counts of items are noted only then.
    void UpdateMetaData();
    using KESCustomerServiceManager::UpdateMetaData;
    void ShowPowerupsFAQ();

    void HandleOnCustomerServiceResponseReceived(int count) override { UpdateBadging(count > 0); }
    void HandleOnUnreadMessageCountFetched(int) override {}
    void HandleCustomerServiceSessionBegan() override { RefreshBadge(); }

    void DoFirstUpdate() override;

protected:
    void OnCreated() override;

private:
    static MetaDataList GameMetaData();
    void RefreshBadge();
    void UpdateBadging(bool show);
};

} // namespace vorpex
