#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

/// The store's own window for rating the game, prepared ahead of time.
class StoreReviewService
{
public:
    enum class Result { Done, Unsupported, Failed };

    virtual ~StoreReviewService() = default;
    virtual void Prepare(Listener<Result> onPrepared) = 0;
    virtual void Launch(Listener<Result> onClosed) = 0;
};

} // namespace vorpex
