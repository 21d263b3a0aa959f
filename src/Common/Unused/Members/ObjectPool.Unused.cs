/*
 * Creates instances ahead of time and hands them out again once they are inactive. Callers give an
 * instance back by deactivating it, and must activate a reused one before the next request, or it
 * can be handed out twice. SetSizePool must come before FillPool, since the size is zero until
 * set.
 */
namespace Tamberlyn.Common;

public partial class ObjectPool
{
    int _sizePool;

    /// <summary>Sets how many instances <see cref="FillPool"/> creates.</summary>
    public void SetSizePool(int size) => _sizePool = size;

    public void FillPool(Transform? parent, string name)
    {
        for (var i = 0; i < _sizePool; i++)
        {
            var instance = Prefab!.Instantiate(parent);
            instance.SetActive(false);
            instance.Name = $"{name} {i}";
            _objectPool.Add(instance);
        }
    }

    /// <summary>Returns a free or new instance at the position. A reused instance is still inactive.</summary>
    public SceneObject GetPooledObject(Vector3 position, Transform? parent, string? name = null)
    {
        foreach (var pooled in _objectPool)
        {
            // Destroyed instances stay in the list, so they are skipped along with those in use.
            if (!pooled.Exists() || pooled.ActiveInHierarchy)
                continue;
            pooled.Transform.SetParent(parent);
            pooled.Transform.SetPositionAndRotation(position, Quaternion.Identity);
            pooled.Name = name ?? pooled.Name;
            return pooled;
        }
        var instance = Prefab!.Instantiate(position, Quaternion.Identity, parent);
        instance.Name = name ?? instance.Name;
        // Adding the new instance makes it reusable later, so the pool grows with demand.
        _objectPool.Add(instance);
        return instance;
    }
}
