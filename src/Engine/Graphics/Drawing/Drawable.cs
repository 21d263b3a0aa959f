namespace Tamberlyn.Engine;

/// <summary>Base class of renderer components. Drawn by every camera whose culling mask includes the object's layer.</summary>
public abstract class Drawable : Component
{
    Material?[] materials = [];
    bool[] owned = [];

    /// <summary>The first material. Other objects may share it.</summary>
    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0] : null;
        set
        {
            if (materials.Length == 0)
                SharedMaterials = [value];
            else
                (materials[0], owned[0]) = (value, false);
        }
    }

    /// <summary>One material per submesh. A submesh without one is skipped; extra materials draw the last submesh again.</summary>
    public IReadOnlyList<Material?> SharedMaterials
    {
        get => materials;
        set
        {
            if (materials.Length != value.Count)
                (materials, owned) = (new Material?[value.Count], new bool[value.Count]);
            for (var i = 0; i < materials.Length; i++)
            {
                owned[i] &= ReferenceEquals(materials[i], value[i]);
                materials[i] = value[i];
            }
        }
    }

    /// <summary>This object's own instance of the first material. The first read copies the shared material and replaces it.</summary>
    public Material? Material
    {
        get => materials.Length > 0 ? GetMaterialInstance(0) : null;
        set => SharedMaterial = value;
    }

    /// <summary>Like <see cref="Material"/>, for all materials.</summary>
    public IReadOnlyList<Material?> Materials
    {
        get
        {
            for (var i = 0; i < materials.Length; i++)
                GetMaterialInstance(i);
            return materials;
        }
        set => SharedMaterials = value;
    }

    /// <summary>On by default for meshes, off for particles, lines and trails.</summary>
    public bool CastShadows { get; set; }

    /// <summary>Has an effect only with shaders that sample the shadow map.</summary>
    public bool ReceiveShadows { get; set; } = true;

    /// <summary>Hidden behind other objects, as seen from the main camera. Its shadow and other cameras still show it.</summary>
    public bool IsOccluded { get; set; }

    /// <summary>World-space bounds, used for culling and sorting.</summary>
    public abstract Bounds Bounds { get; }

    protected override void OnEnable() => DrawableList.Add(this);

    protected override void OnDisable() => DrawableList.Remove(this);

    internal ReadOnlySpan<Material?> MaterialSpan => materials;

    /// <summary>Index in <see cref="DrawableList"/>, or -1 while disabled.</summary>
    internal int ListIndex = -1;

    /// <summary>Enabled, on an active object.</summary>
    internal bool IsListed => ListIndex >= 0;

    /// <summary>Adds this object's draws to the queue. Called only after it has passed frustum culling.</summary>
    internal abstract void CollectDraws(DrawQueue queue);

    Material? GetMaterialInstance(int index)
    {
        if (!owned[index] && materials[index] is { } shared)
            (materials[index], owned[index]) = (shared.Copy(), true);
        return materials[index];
    }
}
