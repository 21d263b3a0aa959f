namespace Tamberlyn.Game;

/// <summary>The materials of all block faces for one rendering mode. A face has the same material index in every set.</summary>
sealed class BlockMaterialSet
{
    static readonly (string Name, string Shader, string[] Keywords)[] looks =
    [
        ("General", "Chunk", ["_TYPE_GENERALORDECOR", "ONE_SIDED"]),
        ("Grass", "Chunk", ["_TYPE_GRASS"]),
        ("Leaf", "Chunk", ["_TYPE_LEAF", "ONE_SIDED"]),
        ("PostProcessing", "Lava", ["_TYPE_WATER"]),
        ("Water", "Water", ["_TYPE_WATER"]),
        ("Glass", "Glass", ["_TYPE_GENERALORDECOR"]),
        ("Decor", "Chunk", ["_TYPE_GENERALORDECOR"]),
    ];

    readonly bool isArray;
    readonly Material[] sources;

    public BlockMaterialSet(string name, bool isArray)
    {
        this.isArray = isArray;
        sources = Array.ConvertAll(looks, look => MakeSource(look.Shader, look.Keywords, name + look.Name));
        // Model meshes have no layer coordinate, so they never use the texture array.
        Decor = MakeSource("Chunk", ["_TYPE_GENERALORDECOR"], name + "Decor");
        Decor.SetKeyword("_TEXTURE_ARRAY", false);
        Decor.MainTexture = Assets.Load<Texture2D>("Textures/Blocks/Decor");
    }

    /// <summary>Indexes the source materials.</summary>
    enum Look { General, Grass, Leaf, PostProcessing, Water, Glass, Decor }

    /// <summary>The material of custom block models.</summary>
    public Material Decor { get; }

    /// <summary>The templates that the face materials are copied from.</summary>
    public Material[] Sources => [.. sources];

    public Material[] Materials { get; private set; } = [];

    /// <summary>Creates a material for each face texture and stores the material indices on the blocks.</summary>
    public void Build()
    {
        var materials = new List<Material>();
        for (var id = 0; id < BlockDataBase.MAX_BLOCK_ID; id++)
            if (BlockDataBase.blockDb[id] is { } block)
            {
                block.id = id;
                Add(block, materials);
            }
        // With a texture array all cubes use this slot, regardless of which face it was assigned to.
        if (isArray && materials.Count > ChunkMesh.SharedMaterialId)
            materials[ChunkMesh.SharedMaterialId] = sources[(int)Look.General];
        Materials = [.. materials];
    }

    public void Clear() => Materials = [];

    void Add(BlockData block, List<Material> materials)
    {
        ReadOnlySpan<Texture2D?> faces = block.sideCount switch
        {
            BlockSideCount.One => [block.singleSide],
            BlockSideCount.Three => [block.singleTop, block.singleSide, block.singleBottom],
            BlockSideCount.Six => [block.singleLeft, block.singleRight, block.singleBottom, block.singleTop, block.singleBack, block.singleFront],
            _ => [],
        };
        if (faces.Length == 0)
            return;
        var (ids, own) = (new int[faces.Length], new Material[faces.Length]);
        for (var i = 0; i < faces.Length; i++)
        {
            if (faces[i] is not { } picture)
                continue;
            ids[i] = materials.Count;
            materials.Add(own[i] = Make(block, picture));
        }
        // Worker threads read materialIds concurrently, so replace it only when it changed.
        if (!block.materialIds.AsSpan().SequenceEqual(ids))
            block.materialIds = ids;
        if (!isArray)
            block.cacheMaterials = own;
    }

    Material Make(BlockData block, Texture2D picture)
    {
        var source = sources[(int)LookOf(block)];
        // The texture array holds all textures, so faces of the same kind share one material.
        if (isArray)
            return source;
        var material = source.Copy();
        material.Name = picture.Name;
        material.MainTexture = picture;
        if (block.shape == BlockShape.Plant && block.Name.Contains("Web"))
            material.RenderQueue = RenderQueue.Geometry + 1;
        MaterialAnimator.TryAddAnimatedMaterial(block, material);
        return material;
    }

    static Look LookOf(BlockData block)
    {
        if (block.Name.Contains("Leaf", StringComparison.OrdinalIgnoreCase) && WorldData.Instance is not { isAnimateLeafs: false })
            return Look.Leaf;
        if (BlockDataBase.IsGlassCube(block.id))
            return Look.Glass;
        return block.shape switch
        {
            BlockShape.Plant => Look.Grass,
            BlockShape.Water => block.GetTitle() == "Lava" ? Look.PostProcessing : Look.Water,
            BlockShape.Cube or BlockShape.Half => Look.General,
            _ => Look.Decor,
        };
    }

    Material MakeSource(string shader, string[] keywords, string name)
    {
        var material = new Material(Shader.Find(shader), name);
        foreach (var keyword in keywords)
            material.SetKeyword(keyword);
        material.SetKeyword("_TEXTURE_ARRAY", isArray);
        return material;
    }
}
