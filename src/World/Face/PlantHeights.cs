namespace Tamberlyn.World;

/// <summary>
/// The part of a cell that each plant's texture fills, from the ground up. Meshes leave out the empty rest: the pixels of a meadow would
/// otherwise be sampled many times over for nothing.
/// </summary>
static class PlantHeights
{
    /// <summary>Heights are multiples of 1 / Steps, because texels of distant plants are larger.</summary>
    const int Steps = 8;

    const byte MinAlpha = 128;

    static float[] heights = [];

    /// <summary>1 for blocks that are not plants.</summary>
    public static float Get(int blockId) => (uint)blockId < (uint)heights.Length ? heights[blockId] : 1;

    /// <summary>Call it when block textures change, before chunks are meshed again.</summary>
    public static void Update() =>
        heights = Array.ConvertAll(BlockDataBase.blockDb, static block => block is { shape: BlockShape.Plant, singleSide: { } texture } ? Measure(texture) : 1);

    static float Measure(Texture2D texture)
    {
        var last = texture.Pixels.Length - 1;
        while (last >= 0 && texture.Pixels[last].A < MinAlpha)
            last--;
        var rows = last / texture.Width + 1;
        return MathF.Ceiling((float)rows * Steps / texture.Height) / Steps;
    }
}
