namespace Tamberlyn.World;

public sealed partial class BlockData
{
    public BlockSideCount sideCount;
    public Sprite? icon;

    // The faces in the block atlas.
    public Sprite? side;
    public Sprite? bottom;
    public Sprite? top;
    public Sprite? left;
    public Sprite? right;
    public Sprite? front;
    public Sprite? back;

    /// <summary>Texture of the debris particles.</summary>
    public Texture2D? particle;

    // The same faces as separate textures, for the texture array, per-texture materials and texture packs.
    public Texture2D? singleSide;
    public Texture2D? singleBottom;
    public Texture2D? singleTop;
    public Texture2D? singleLeft;
    public Texture2D? singleRight;
    public Texture2D? singleFront;
    public Texture2D? singleBack;

    /// <summary>The block's textures without a texture pack.</summary>
    internal BlockTexture defaultTextures = new();

    /// <summary>Material index of each face texture: one, three (top, side, bottom) or six (indexed by side).</summary>
    public int[] materialIds = [];
    public Material[] cacheMaterials = [];

    public Vector2[] bottomUV = new Vector2[4];
    public Vector2[] topUV = new Vector2[4];
    public Vector2[] leftUV = new Vector2[4];
    public Vector2[] rightUV = new Vector2[4];
    public Vector2[] frontUV = new Vector2[4];
    public Vector2[] backUV = new Vector2[4];

    public Vector2[] GetUVs(Face.BlockSide blockSide) => blockSide switch
    {
        Face.BlockSide.Left => leftUV,
        Face.BlockSide.Right => rightUV,
        Face.BlockSide.Bottom => bottomUV,
        Face.BlockSide.Top => topUV,
        Face.BlockSide.Back => backUV,
        _ => frontUV,
    };

    public int GetMaterialId(Face.BlockSide blockSide) => GetMaterialId((int)blockSide);

    public int GetMaterialId(int blockSide) => sideCount switch
    {
        BlockSideCount.One => materialIds[0],
        BlockSideCount.Three => materialIds[blockSide switch { (int)Face.BlockSide.Top => 0, (int)Face.BlockSide.Bottom => 2, _ => 1 }],
        BlockSideCount.Six when blockSide is >= 0 and < 6 => materialIds[blockSide],
        _ => 0,
    };

    /// <summary>Computes the atlas coordinates of each face from its sprite.</summary>
    public void UpdateUV()
    {
        if (sideCount is BlockSideCount.None or BlockSideCount.Custom)
            return;
        var single = sideCount == BlockSideCount.One;
        var six = sideCount == BlockSideCount.Six;
        bottomUV = GetVectors(GetRect(single ? side : bottom));
        topUV = GetVectors(GetRect(single ? side : top));
        leftUV = GetVectors(GetRect(six ? left : side));
        rightUV = GetVectors(GetRect(six ? right : side));
        frontUV = GetVectors(GetRect(six ? front : side));
        backUV = GetVectors(GetRect(six ? back : side));
    }

    /// <summary>The sprite's rectangle in normalized texture coordinates.</summary>
    public static Rect GetRect(Sprite? sprite) => sprite.Exists() ? sprite.Uv : default;

    public static Vector2[] GetVectors(Rect rect) =>
    [
        new(rect.X, rect.Y),
        new(rect.X, rect.Y + rect.Height),
        new(rect.X + rect.Width, rect.Y + rect.Height),
        new(rect.X + rect.Width, rect.Y),
    ];
}
