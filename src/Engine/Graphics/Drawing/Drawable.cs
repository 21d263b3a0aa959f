namespace Tamberlyn.Engine;

/// <summary>A component that puts something into the picture of every camera that sees its layer.</summary>
public abstract class Drawable : Component
{
    Material?[] materials = [];
    bool[] owned = [];

    /// <summary>The first material, as others may use it too.</summary>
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

    /// <summary>One for each part of the mesh; a part without one is not drawn, further ones draw the last part again.</summary>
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

    /// <summary>This object's own copy of the first material, made at the first call; from then on the shared one is this copy.</summary>
    public Material? Material
    {
        get => materials.Length > 0 ? Own(0) : null;
        set => SharedMaterial = value;
    }

    /// <summary>Own copies of all materials.</summary>
    public IReadOnlyList<Material?> Materials
    {
        get
        {
            for (var i = 0; i < materials.Length; i++)
                Own(i);
            return materials;
        }
        set => SharedMaterials = value;
    }

    /// <summary>Whether it keeps the sun from what lies behind; effects don't unless they are told to.</summary>
    public bool CastShadows { get; set; }

    /// <summary>Not heeded by the drawing yet: the shader alone decides whether shadows fall on it.</summary>
    public bool ReceiveShadows { get; set; } = true;

    /// <summary>The box in the world that holds everything it draws.</summary>
    public abstract Bounds Bounds { get; }

    protected override void OnEnable() => DrawableList.Add(this);

    protected override void OnDisable() => DrawableList.Remove(this);

    internal ReadOnlySpan<Material?> MaterialSpan => materials;

    /// <summary>Its place in the list of everything that can be drawn, or -1.</summary>
    internal int ListIndex = -1;

    /// <summary>Adds what the camera shall draw; called only when the bounds are in its view.</summary>
    internal abstract void Collect(DrawQueue queue);

    Material? Own(int index)
    {
        if (!owned[index] && materials[index] is { } shared)
            (materials[index], owned[index]) = (shared.Copy(), true);
        return materials[index];
    }
}
