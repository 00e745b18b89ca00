#pragma once

namespace vorpex
{

class KESIStorageReader;

/// Takes over what another device of the same player has saved.
class KESICloudSaveable
{
public:
    virtual ~KESICloudSaveable() = default;
    /// `previousData` is the cloud's copy as it was at the last merge.
    virtual void MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader& previousData) = 0;
};

} // namespace vorpex
