namespace Tamberlyn.Game;

/// <summary>A pool of instances of one template. An inactive instance counts as free.</summary>
public class ObjectPool
{
    protected readonly List<SceneObject> _objectPool = [];
    int _sizePool;

    public Template? Prefab { get; private set; }

    public void SetPrefab(Template prefab) => Prefab = prefab;

    /// <summary>Sets how many instances <see cref="FillPool"/> creates.</summary>
    public void SetSizePool(int size) => _sizePool = size;

    public void FillPool(Transform? parent, string name)
    {
        for (var i = 0; i < _sizePool; i++)
        {
            var made = Prefab!.Instantiate(parent);
            made.SetActive(false);
            made.Name = $"{name} {i}";
            _objectPool.Add(made);
        }
    }

    /// <summary>Returns a free or new instance at the position. A reused instance is still inactive.</summary>
    public SceneObject GetPooledObject(Vector3 position, Transform? parent, string? name = null)
    {
        foreach (var pooled in _objectPool)
        {
            if (!pooled.Exists() || pooled.ActiveInHierarchy)
                continue;
            pooled.Transform.SetParent(parent);
            pooled.Transform.Place(position, Quaternion.Identity);
            pooled.Name = name ?? pooled.Name;
            return pooled;
        }
        var made = Prefab!.Instantiate(position, Quaternion.Identity, parent);
        made.Name = name ?? made.Name;
        _objectPool.Add(made);
        return made;
    }
}
