namespace Tamberlyn.Game;

/// <summary>
/// The outline of a kind of tree, for each model of the land from fine to coarse: a trunk with the lower and upper half of the crown,
/// a trunk with a crown in one part, and only the crown if the trunk is short.
/// </summary>
sealed record DistantTree(float Weight, DistantTree.Box[][] Models)
{
    /// <summary>The crown's underside is this bright.</summary>
    const float BottomShade = 0.6f;

    /// <summary>From far away, a crown that begins lower reaches the ground. Over a longer trunk, it would hang in the air without it.</summary>
    const int MinFarTrunkHeight = 3;

    public static DistantTree From(ProbabilityObject<StructureData> entry)
    {
        var tree = entry.obj;
        var layers = Enumerable.Range(tree.pivotY, tree.sizeY - tree.pivotY).Select(y => GetLayer(tree, y)).Where(static layer => layer.Length > 0).ToArray();
        if (layers.Length == 0)
            return new(entry.probability, [[], [], []]);
        var trunk = layers[0][0];
        var crownStart = Math.Max(Array.FindIndex(layers, layer => layer.Count(block => block == trunk) < layer.Length / 2), 0);
        var middle = (crownStart + layers.Length + 1) / 2;
        Box[] trunkParts = crownStart > 0 ? [GetBox(layers, 0, crownStart)] : [];
        Box[] crownParts = middle < layers.Length ? [GetBox(layers, crownStart, middle), GetBox(layers, middle, layers.Length)] : [GetBox(layers, crownStart, middle)];
        var (lower, upper) = (crownParts[0], crownParts[^1]);
        var crown = lower with { TopHalfWidth = upper.HalfWidth, Top = upper.Top, TopColor = upper.TopColor };
        return new(entry.probability, [[.. trunkParts, .. crownParts], [.. trunkParts, crown], crownStart < MinFarTrunkHeight ? [crown with { Bottom = 0 }] : [.. trunkParts, crown]]);
    }

    public static Color GetBlockColor(ushort block) => BlockDataBase.Get(block)?.distantColor ?? Color.Gray;

    public static Color Shade(Color color, float brightness) => (color * brightness).WithAlpha(color.A);

    /// <summary>The blocks of a layer that have a map colour. Bushes of plants have none, and are too small to be seen from afar.</summary>
    static ushort[] GetLayer(StructureData tree, int y) =>
        [.. from x in Enumerable.Range(0, tree.sizeX) from z in Enumerable.Range(0, tree.sizeZ) let block = tree.dataV2[tree.IndexOf(x, y, z)] where BlockDataBase.Get(block) is { isPresentedOnMap: true } && !BlockUtil.IsAir(block) && block != BlockDataBase.EmptyID select block];

    static Box GetBox(ushort[][] layers, int start, int end)
    {
        var blocks = layers[start..end].SelectMany(static layer => layer).ToArray();
        var color = GetAverageColor(blocks);
        var halfWidth = MathF.Sqrt((float)blocks.Length / (end - start)) / 2;
        return new(halfWidth, halfWidth, start, end, Shade(color, BottomShade), GetAverageColor(layers[end - 1]));
    }

    static Color GetAverageColor(ushort[] blocks)
    {
        var sum = blocks.Aggregate(Vector4.Zero, static (sum, block) => sum + GetBlockColor(block).ToVector()) / Math.Max(blocks.Length, 1);
        return new(sum.X, sum.Y, sum.Z);
    }

    /// <summary>Heights are relative to the ground.</summary>
    public readonly record struct Box(float HalfWidth, float TopHalfWidth, float Bottom, float Top, Color BottomColor, Color TopColor);
}
