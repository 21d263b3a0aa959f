namespace Tamberlyn.World;

/// <summary>The materials of all block faces for one rendering mode. A face has the same material index in every set.</summary>
sealed class BlockMaterialSet
{
    static readonly (string Name, string Shader, string[] Keywords)[] sourceSettings =
    [
        ("General", "Chunk", ["_TYPE_GENERALORDECOR", "ONE_SIDED"]),
        ("Grass", "Chunk", ["_TYPE_GRASS"]),
        ("Leaf", "Chunk", ["_TYPE_LEAF", "ONE_SIDED"]),
        ("PostProcessing", "Lava", ["_TYPE_WATER"]),
        ("Water", "Water", ["_TYPE_WATER"]),
        ("Glass", "Glass", ["_TYPE_GENERALORDECOR"]),
        ("Decor", "Chunk", ["_TYPE_GENERALORDECOR"]),
    ];

    /// <summary>In blocks. From here on plants are a few pixels high, and those under water can hardly be seen.</summary>
    const float MaxPlantDistance = 144, MaxSeaPlantDistance = 80;

    readonly bool usesTextureArray;
    readonly Material[] sources;

    public BlockMaterialSet(string name, bool usesTextureArray)
    {
        this.usesTextureArray = usesTextureArray;
        sources = Array.ConvertAll(sourceSettings, settings => CreateSourceMaterial(settings.Shader, settings.Keywords, name + settings.Name));
        sources[(int)MaterialKind.Grass].MaxDistance = MaxPlantDistance;
        // Model meshes have no layer coordinate, so they never use the texture array.
        Decor = CreateSourceMaterial("Chunk", ["_TYPE_GENERALORDECOR"], name + "Decor");
        Decor.SetKeyword("_TEXTURE_ARRAY", false);
        Decor.MainTexture = Assets.Load<Texture2D>("Textures/Blocks/Decor");
    }

    /// <summary>Indexes the source materials.</summary>
    enum MaterialKind { General, Grass, Leaf, PostProcessing, Water, Glass, Decor }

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
                AddBlockMaterials(block, materials);
            }
        // With a texture array all cubes use one slot and all plants another, regardless of which faces they were assigned to.
        if (usesTextureArray && materials.Count > ChunkMesh.PlantMaterialId)
        {
            materials[ChunkMesh.SharedMaterialId] = sources[(int)MaterialKind.General];
            materials[ChunkMesh.PlantMaterialId] = sources[(int)MaterialKind.Grass];
        }
        Materials = [.. materials];
    }

    public void Clear() => Materials = [];

    void AddBlockMaterials(BlockData block, List<Material> materials)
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
        var (ids, faceMaterials) = (new int[faces.Length], new Material[faces.Length]);
        for (var i = 0; i < faces.Length; i++)
        {
            if (faces[i] is not { } texture)
                continue;
            ids[i] = materials.Count;
            materials.Add(faceMaterials[i] = CreateMaterial(block, texture));
        }
        // Worker threads read materialIds concurrently, so replace it only when it changed.
        if (!block.materialIds.AsSpan().SequenceEqual(ids))
            block.materialIds = ids;
        if (!usesTextureArray)
            block.cacheMaterials = faceMaterials;
    }

    Material CreateMaterial(BlockData block, Texture2D texture)
    {
        var source = sources[(int)GetMaterialKind(block)];
        // The texture array holds all textures, so faces of the same kind share one material.
        if (usesTextureArray)
            return source;
        var material = source.Copy();
        material.Name = texture.Name;
        material.MainTexture = texture;
        if (block.shape == BlockShape.SeaPlant)
            material.MaxDistance = MaxSeaPlantDistance;
        if (BlockDataBase.IsWeb(block))
            material.RenderQueue = RenderQueue.Geometry + 1;
        MaterialAnimator.TryAddAnimatedMaterial(block, material);
        return material;
    }

    static MaterialKind GetMaterialKind(BlockData block)
    {
        if (block.Name.Contains("Leaf", StringComparison.OrdinalIgnoreCase) && WorldData.Instance is not { isAnimateLeafs: false })
            return MaterialKind.Leaf;
        if (BlockDataBase.IsGlassCube(block.id))
            return MaterialKind.Glass;
        return block.shape switch
        {
            BlockShape.Plant => MaterialKind.Grass,
            BlockShape.Water => block.GetTitle() == "Lava" ? MaterialKind.PostProcessing : MaterialKind.Water,
            BlockShape.Cube or BlockShape.Half => MaterialKind.General,
            _ => MaterialKind.Decor,
        };
    }

    Material CreateSourceMaterial(string shader, string[] keywords, string name)
    {
        var material = new Material(Shader.Find(shader), name);
        foreach (var keyword in keywords)
            material.SetKeyword(keyword);
        material.SetKeyword("_TEXTURE_ARRAY", usesTextureArray);
        return material;
    }
}
