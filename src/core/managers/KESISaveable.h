#pragma once

namespace vorpex
{

class KESIStorageReader;
class KESIStorageWriter;
class Saved;

/// Anything kept in the save store. It lists its values in ListSaved, once for writing and reading; where
/// that isn't enough, it overrides the other two.
class KESISaveable
{
public:
    virtual ~KESISaveable() = default;
    virtual void LoadMyData(KESIStorageReader& reader);
    virtual void SaveMyData(KESIStorageWriter& writer);
    /// The order is that of the save file. An object that keeps nothing lists nothing.
    virtual void ListSaved(Saved&) {}
};

} // namespace vorpex
