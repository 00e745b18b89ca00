// Object pools, so that the frame loop neither creates nor destroys objects.
#pragma once

#include <functional>
#include <utility>
#include <vector>

namespace vorpex
{

/// `Item` is the handle by which users hold an object: `Ref<BubbleView>`, `std::shared_ptr<Tweener>`.
/// An item belongs to its user from Fetch to Return; the pool knows the free ones only.
template <class Item> class KESPool
{
public:
    using CreatePooledItem = std::function<Item()>;
    using DestroyPooledItem = std::function<void(const Item&)>;
    using FetchPooledItem = std::function<void(const Item&)>;
    using ReleasePooledItem = std::function<void(const Item&)>;

    /// Needs Init before anything else.
    KESPool() = default;
    /// Only `create` is required. The other callbacks destroy an item, prepare it when it is fetched, and
    /// reset it when it is returned.
    explicit KESPool(CreatePooledItem create, DestroyPooledItem destroy = {}, FetchPooledItem fetch = {},
                     ReleasePooledItem release = {})
    {
        Init(std::move(create), std::move(destroy), std::move(fetch), std::move(release));
    }

    /// Forgets free items without destroying them.
    void Init(CreatePooledItem create, DestroyPooledItem destroy = {}, FetchPooledItem fetch = {},
              ReleasePooledItem release = {})
    {
        delCreateItem = std::move(create);
        delDestroyItem = std::move(destroy);
        delFetchItem = std::move(fetch);
        delReleaseItem = std::move(release);
        stack.clear();
    }

    void Prepopulate(int numItems)
    {
        for (int i = 0; i < numItems; ++i)
            stack.push_back(delCreateItem());
    }

    /// The item that was given back last, or a new one.
    Item Fetch()
    {
        Item item{};
        if (!stack.empty())
            item = Pop();
        if (!item) // none was free, or its object has been destroyed meanwhile
            item = delCreateItem();
        if (delFetchItem)
            delFetchItem(item);
        return item;
    }

    /// Giving the same item back twice would hand it to two users.
    void Return(const Item& poolObject)
    {
        if (!poolObject)
            return;
        if (delReleaseItem)
            delReleaseItem(poolObject);
        stack.push_back(poolObject);
    }

    /// Destroys the free items. Fetched ones stay valid and may still be returned.
    void Clear()
    {
        while (!stack.empty()) {
            const Item item = Pop();
            if (delDestroyItem)
                delDestroyItem(item);
        }
    }

    /// For each free item, the one given back last first.
    void PerformOnEach(const std::function<void(const Item&)>& actionToPerform) const
    {
        for (auto item = stack.rbegin(); item != stack.rend(); ++item)
            actionToPerform(*item);
    }

    int Count() const { return static_cast<int>(stack.size()); }

private:
    Item Pop()
    {
        Item item = std::move(stack.back());
        stack.pop_back();
        return item;
    }

    std::vector<Item> stack;
    CreatePooledItem delCreateItem;
    DestroyPooledItem delDestroyItem;
    FetchPooledItem delFetchItem;
    ReleasePooledItem delReleaseItem;
};

} // namespace vorpex
