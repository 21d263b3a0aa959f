namespace Tamberlyn.Common;

/// <summary>A pool of instances of one template. An inactive instance counts as free.</summary>
public partial class ObjectPool
{
    protected readonly List<SceneObject> _objectPool = [];

    public Template? Prefab { get; private set; }

    public void SetPrefab(Template prefab) => Prefab = prefab;
}
