using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A shader with its property values and keywords.</summary>
public sealed class Material : EngineObject
{
    const string TilingSuffix = "_ST";
    static int lastSortId;
    readonly Dictionary<string, Vector4> values = [];
    readonly Dictionary<string, Texture?> textures = [];
    readonly HashSet<string> keywords = [];
    Shader shader;
    int? renderQueue;

    public Material(Shader shader, string name = "")
    {
        this.shader = shader;
        Name = name.Length > 0 ? name : shader.Name;
    }

    /// <summary>Changing the shader keeps the property values.</summary>
    public Shader Shader { get => shader; set { shader = value; MarkChanged(); } }

    /// <summary>Defaults to the shader's queue; see <see cref="Engine.RenderQueue"/>.</summary>
    public int RenderQueue { get => renderQueue ?? shader.Source.Queue; set { renderQueue = value; MarkChanged(); } }

    /// <summary>The texture called "_MainTex".</summary>
    public Texture? MainTexture { get => GetTexture("_MainTex"); set => SetTexture("_MainTex", value); }

    /// <summary>The colour called "_Color".</summary>
    public Color Color { get => GetColor("_Color"); set => SetColor("_Color", value); }

    /// <summary>
    /// Meshes that are farther from the camera are not drawn with this material. A shader with the property "_MaxDistance" fades them out before.
    /// </summary>
    public float MaxDistance
    {
        get;
        set
        {
            field = value;
            SetFloat("_MaxDistance", value);
        }
    } = float.PositiveInfinity;

    /// <summary>True when the shader declares the property or the material has a value for it.</summary>
    public bool HasProperty(string property) => shader.HasProperty(property) || values.ContainsKey(property) || textures.ContainsKey(property);

    public float GetFloat(string property) => GetVector(property).X;

    public void SetFloat(string property, float value) => SetVector(property, new Vector4(value, 0, 0, 0));

    public Color GetColor(string property) => GetVector(property) is var v ? new Color(v.X, v.Y, v.Z, v.W) : default;

    public void SetColor(string property, Color value) => SetVector(property, value.ToVector());

    /// <summary>Falls back to the shader's default, then to zero.</summary>
    public Vector4 GetVector(string property)
    {
        if (values.TryGetValue(property, out var value))
            return value;
        foreach (var declared in shader.Source.Properties)
            if (declared.Name == property)
                return declared.Default;
        return default;
    }

    public void SetVector(string property, Vector4 value)
    {
        if (values.TryGetValue(property, out var old) && old == value)
            return;
        values[property] = value;
        MarkChanged();
    }

    public Texture? GetTexture(string property) => textures.GetValueOrDefault(property);

    public void SetTexture(string property, Texture? texture)
    {
        if (textures.TryGetValue(property, out var old) && old == texture)
            return;
        textures[property] = texture;
        MarkChanged();
    }

    /// <summary>A texture's UV scale (x, y) and offset (z, w).</summary>
    public Vector4 GetTiling(string texture) => values.TryGetValue(texture + TilingSuffix, out var tiling) ? tiling : new Vector4(1, 1, 0, 0);

    public void SetTiling(string texture, Vector2 scale, Vector2 offset) => SetVector(texture + TilingSuffix, new Vector4(scale, offset.X, offset.Y));

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool enabled = true)
    {
        if (enabled ? keywords.Add(keyword) : keywords.Remove(keyword))
            MarkChanged();
    }

    public Material Copy()
    {
        var copy = new Material(shader, Name) { renderQueue = renderQueue };
        copy.CopyPropertiesFrom(this);
        return copy;
    }

    /// <summary>Copies another material's property values and adds its keywords. The shader is unchanged.</summary>
    public void CopyPropertiesFrom(Material other)
    {
        foreach (var (name, value) in other.values)
            values[name] = value;
        foreach (var (name, texture) in other.textures)
            textures[name] = texture;
        keywords.UnionWith(other.keywords);
        if (float.IsFinite(other.MaxDistance))
            MaxDistance = other.MaxDistance;
        MarkChanged();
    }

    /// <summary>Incremented on every change.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>Sort key that groups draws by material.</summary>
    internal uint SortId { get; } = (uint)Interlocked.Increment(ref lastSortId);

    /// <summary>Cached GPU state, owned by the graphics device.</summary>
    internal GpuMaterial? GpuData;

    void MarkChanged() => Version++;
}
