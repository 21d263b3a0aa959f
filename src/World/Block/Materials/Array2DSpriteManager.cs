using System.Collections;

namespace Tamberlyn.World;

/// <summary>Owns the texture array of all block faces, which lets a chunk draw its cubes with one material, and maps faces to layers.</summary>
public sealed partial class Array2DSpriteManager : Component
{
    const int MAX_SPRITES = SpriteUtil.MAX_SPRITES;

    /// <summary>First layer of each block id, or -1.</summary>
    static int[] spriteIndexes = [];

    readonly Texture2D?[] singleTextures = new Texture2D?[MAX_SPRITES];

    /// <summary>Arrays already built for each set of textures, so that switching back to a texture pack does not stall the game.</summary>
    readonly List<(Texture2D?[] Textures, TextureArray Layers)> cachedArrays = [];

    public static Array2DSpriteManager? Instance { get => field.OrNull(); private set; }

    /// <summary>True while a build or load is in progress.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>All materials that sample the texture array.</summary>
    public static IEnumerable<Material> Materials =>
        MaterialDataBase.Array2DSourceMaterials.Concat(MaterialDataBase.Array2DShadowSourceMaterials).Append(MaterialDataBase.Instance.previewBlockA2DMaterial);

    /// <summary>The layer of a face, or -1 if the block has none. Called by worker threads for every face they write.</summary>
    public static int GetBlockSpriteIndex(BlockData blockData, int side)
    {
        var indexes = spriteIndexes.Length > 0 ? spriteIndexes : FillSpriteIndexes();
        var first = (uint)blockData.id < (uint)indexes.Length ? indexes[blockData.id] : -1;
        if (first < 0)
            return -1;
        return blockData.sideCount switch
        {
            BlockSideCount.One => first,
            BlockSideCount.Three => (Face.BlockSide)side switch { Face.BlockSide.Bottom => first, Face.BlockSide.Top => first + 1, _ => first + 2 },
            BlockSideCount.Six => first + side,
            _ => -1,
        };
    }

    /// <summary>Builds the array from the blocks' current textures, unless texture arrays are disabled or a build is in progress.</summary>
    public void Generate()
    {
        if (ThreadSafeEngine.IsSupportAndUseArray2D)
            StartBuild(Build(saveAtlas: false));
    }

    protected override void OnCreate()
    {
        Instance = this;
        Scenes.MakePersistent(SceneObject);
        if (!App.IsHeadless)
            Generate();
    }

    void StartBuild(IEnumerator routine)
    {
        if (IsBusy)
            return;
        IsBusy = true;
        StartRoutine(routine);
    }

    IEnumerator Build(bool saveAtlas)
    {
        while (!BlockDataBase.Initialized)
            yield return Wait.EndOfFrame;
        try
        {
            FillSingleTextures();
            BindToMaterials(FindCachedArray() ?? CreateArray());
            MaterialDataBase.Initialize();
            if (saveAtlas)
                SpriteUtil.SaveAtlas(CreateAtlas().Texture);
        }
        finally
        {
            IsBusy = false;
        }
    }

    static void BindToMaterials(TextureArray layers)
    {
        var leaves = GetLeafLayerRange();
        foreach (var material in Materials)
        {
            material.SetTexture("_Layers", layers);
            material.SetVector("_Leaves", leaves);
        }
    }

    TextureArray? FindCachedArray() => cachedArrays.Find(entry => entry.Textures.AsSpan().SequenceEqual(singleTextures)).Layers;

    TextureArray CreateArray()
    {
        var atlas = CreateAtlas();
        var layers = SpriteUtil.SpriteTo2DArray(atlas, atlas.Texture.Width, atlas.Texture.Width / SpriteUtil.SPRITES_ROW);
        cachedArrays.Add(([.. singleTextures], layers));
        return layers;
    }

    Sprite CreateAtlas()
    {
        var size = (singleTextures.FirstOrDefault(texture => texture is not null)?.Width ?? 0) switch { 64 => 64, 32 => 32, _ => 16 };
        return SpriteUtil.CreateAtlas(singleTextures, size * SpriteUtil.SPRITES_ROW, size);
    }

    /// <summary>The first and last layer of the leaf textures, which are contiguous. An empty range disables leaf animation.</summary>
    static Vector4 GetLeafLayerRange()
    {
        var found = spriteIndexes.Index().Where(entry => entry.Item >= 0 && BlockDataBase.IsLeaf(entry.Index)).Select(entry => entry.Item).ToArray();
        return found.Length > 0 && WorldData.Instance is not { isAnimateLeafs: false } ? new Vector4(found.Min(), found.Max(), 0, 0) : new Vector4(1, 0, 0, 0);
    }

    void FillSingleTextures()
    {
        var indexes = FillSpriteIndexes();
        Array.Clear(singleTextures);
        for (var id = 0; id < indexes.Length; id++)
            if (indexes[id] >= 0)
                GetFaceTextures(BlockDataBase.blockDb[id]!).CopyTo(singleTextures, indexes[id]);
    }

    /// <summary>Assigns consecutive layers in block id order.</summary>
    static int[] FillSpriteIndexes()
    {
        var indexes = new int[BlockDataBase.blockDb.Length];
        Array.Fill(indexes, -1);
        var next = 0;
        for (var id = 0; id < indexes.Length; id++)
        {
            if (BlockDataBase.blockDb[id] is not { } block)
                continue;
            var count = GetFaceTextures(block).Length;
            if (count == 0)
                continue;
            if (next + count > MAX_SPRITES)
            {
                Log.Error($"The texture array has no room for the textures of {block.Name} and the blocks after it");
                break;
            }
            indexes[id] = next;
            next += count;
        }
        return spriteIndexes = indexes;
    }

    static Texture2D?[] GetFaceTextures(BlockData block) => block switch
    {
        { shape: BlockShape.Custom } => [],
        { sideCount: BlockSideCount.One } => [block.singleSide],
        { sideCount: BlockSideCount.Three } => [block.singleBottom, block.singleTop, block.singleSide],
        { sideCount: BlockSideCount.Six } => [block.singleLeft, block.singleRight, block.singleBottom, block.singleTop, block.singleBack, block.singleFront],
        _ => [],
    };
}
