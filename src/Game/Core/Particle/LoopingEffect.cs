namespace Tamberlyn.Game;

/// <summary>
/// An endless particle effect that is animated entirely on the GPU. All instances share one mesh and its materials, so hundreds of torches
/// are a few instanced draws. Loaded from assets/Data/Effects.
/// </summary>
public sealed class LoopingEffect : EngineObject
{
    /// <summary>A group of particles that each rise along a spiral and then restart. Pairs are (at birth, at death).</summary>
    public sealed class Layer
    {
        public Texture2D? texture;
        public int count = 1;
        public float lifetime = 1;
        public Vector3 offset;
        public Vector2 size = new(0.2f);

        /// <summary>Distance from the vertical axis.</summary>
        public Vector2 radius;

        /// <summary>Exponent of the radius over the lifetime; above 1 it widens late, like a funnel.</summary>
        public float flare = 1;

        /// <summary>0 keeps the particles on the radius; 1 spreads them over the whole disc.</summary>
        public float scatter = 1;

        public float rise;

        /// <summary>The distance that gravity pulls a particle down during its life.</summary>
        public float fall;

        /// <summary>Turns around the axis per lifetime.</summary>
        public float swirl;

        /// <summary>How far the top of the axis swings sideways.</summary>
        public float sway;

        public Color startColor = Color.White;
        public Color endColor = Color.White;

        /// <summary>Not dimmed at night, and hidden by fog instead of tinted.</summary>
        public bool glows;

        /// <summary>Fades out where it touches the ground. That needs a copy of the depth buffer, so it is for large smoke only.</summary>
        public bool isSoft;
    }

    const string Folder = "Data/Effects";

    public Layer[] layers = [];

    /// <summary>Instances move. Those that don't are randomized by their position, so that neighbors don't flicker in step.</summary>
    public bool moves;

    ShaderParticleMesh? mesh;
    Material[] materials = [];
    Material? glowProperties;

    public static void RegisterLoader() => Assets.RegisterLoader(static path =>
    {
        if (Assets.FindFile(path, ".yaml") is not { } file)
            return null;
        var node = DataNode.Load(file);
        var effect = DataReader.Read<LoopingEffect>(node);
        return effect.layers.Length > 0 && effect.layers.All(static layer => layer is { texture: not null, count: > 0 and <= 2000, lifetime: > 0 })
            ? effect : throw node.Error("an effect needs layers, each with a texture, a positive lifetime and a count from 1 to 2000");
    });

    public static LoopingEffect Load(string name) =>
        Assets.Load<LoopingEffect>($"{Folder}/{name}") ?? throw new FileNotFoundException($"There is no effect assets/{Folder}/{name}.yaml");

    internal static void LoadAll()
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Assets.Root, Folder), "*.yaml"))
            Load(Path.GetFileNameWithoutExtension(file));
    }

    /// <summary>Copies a material's property values to the glowing layers of all present and future instances.</summary>
    public void SetGlowProperties(Material properties)
    {
        glowProperties = properties;
        foreach (var (layer, material) in layers.Zip(materials))
            if (layer.glows)
                material.CopyPropertiesFrom(properties);
    }

    public SceneObject Create()
    {
        var instance = new SceneObject(Name);
        if (mesh is not null && mesh.Mesh.Exists())
        {
            mesh.AddRenderer(instance, materials);
            return instance;
        }
        mesh = new ShaderParticleMesh(Name);
        materials = [.. layers.Select(CreateMaterial)];
        mesh.AddRenderer(instance, materials);
        // The shader computes the positions. It reads the length of one unit from the vertex, because meshes are quantized.
        foreach (var (subMesh, layer) in layers.Index())
            for (var i = 0; i < layer.count; i++)
                mesh.Add(subMesh, Vector3.UnitX, i);
        mesh.Apply(layers.Select(GetBounds).Aggregate(static (all, next) => all.Union(next)));
        return instance;
    }

    static Bounds GetBounds(Layer layer)
    {
        var margin = Math.Max(layer.size.X, layer.size.Y);
        var width = Math.Max(layer.radius.X, layer.radius.Y) + layer.sway + margin;
        return Bounds.FromCorners(layer.offset - new Vector3(width, layer.fall + margin, width), layer.offset + new Vector3(width, layer.rise + margin, width));
    }

    Material CreateMaterial(Layer layer, int index)
    {
        var material = new Material(Shader.Find(layer.glows ? "LoopingGlow" : "LoopingSmoke")) { MainTexture = layer.texture, Color = layer.startColor };
        material.SetKeyword("SOFT", layer.isSoft);
        // A render queue per layer keeps the back-to-front order from alternating between materials, which would break up the batches.
        material.RenderQueue += index;
        material.SetColor("_EndColor", layer.endColor);
        material.SetVector("_Timing", new Vector4(layer.lifetime, layer.count, moves ? 0 : 1, index));
        material.SetVector("_Radius", new Vector4(layer.radius, layer.flare, layer.scatter));
        material.SetVector("_Motion", new Vector4(layer.rise, layer.fall, layer.swirl * MathF.Tau, layer.sway));
        material.SetVector("_Offset", new Vector4(layer.offset, 0));
        material.SetVector("_Size", new Vector4(layer.size, 0, 0));
        if (layer.glows && glowProperties is not null)
            material.CopyPropertiesFrom(glowProperties);
        return material;
    }
}
