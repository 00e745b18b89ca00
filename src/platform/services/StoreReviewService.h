#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// The store's own window for rating the game, prepared ahead of time.
class StoreReviewService
{
public:
    enum class Result { Done, Unsupported, Failed };

    virtual ~StoreReviewService() = default;
    /// False on a device without a store.
    virtual bool IsAvailable() const = 0;
    virtual void Prepare(Listener<Result> onPrepared) = 0;
    virtual void Launch(Listener<Result> onClosed) = 0;
};
VORPEX_ENUM_NAMES(StoreReviewService::Result, Done, Unsupported, Failed);

} // namespace vorpex
