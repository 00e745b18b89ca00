#pragma once

namespace vorpex
{
class KESIStorageReader;
class KESIStorageWriter;

/// Anything kept in the save store.
class KESISaveable
{
public:
    virtual ~KESISaveable() = default;
    virtual void LoadMyData(KESIStorageReader& argReader) = 0;
    virtual void SaveMyData(KESIStorageWriter& argWriter) = 0;
};

} // namespace vorpex
