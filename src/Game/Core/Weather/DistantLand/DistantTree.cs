namespace Tamberlyn.Game;

/// <summary>The outline of a kind of tree: a trunk, and the lower and upper half of the crown.</summary>
sealed record DistantTree(float Weight, DistantTree.Box[] Parts)
{
    /// <summary>The crown's underside is this bright.</summary>
    const float BottomShade = 0.6f;

    public static DistantTree From(ProbabilityObject<StructureData> entry)
    {
        var tree = entry.obj;
        var layers = Enumerable.Range(tree.pivotY, tree.sizeY - tree.pivotY).Select(y => GetLayer(tree, y)).Where(static layer => layer.Length > 0).ToArray();
        if (layers.Length == 0)
            return new(entry.probability, []);
        var trunk = layers[0][0];
        var crownStart = Math.Max(Array.FindIndex(layers, layer => layer.Count(block => block == trunk) < layer.Length / 2), 0);
        var middle = (crownStart + layers.Length + 1) / 2;
        return new(entry.probability, [.. new[] { (0, crownStart), (crownStart, middle), (middle, layers.Length) }.Where(static part => part.Item1 < part.Item2).Select(part => GetBox(layers, part.Item1, part.Item2))]);
    }

    public static Color GetMapColor(ushort block) => BlockDataBase.Get(block)?.mapColor ?? Color.Gray;

    public static Color Shade(Color color, float brightness) => (color * brightness).WithAlpha(color.A);

    /// <summary>The blocks of a layer that have a map colour. Bushes of plants have none, and are too small to be seen from afar.</summary>
    static ushort[] GetLayer(StructureData tree, int y) =>
        [.. from x in Enumerable.Range(0, tree.sizeX) from z in Enumerable.Range(0, tree.sizeZ) let block = tree.dataV2[tree.IndexOf(x, y, z)] where BlockDataBase.Get(block) is { isPresentedOnMap: true } && !BlockUtil.IsAir(block) && block != BlockDataBase.EmptyID select block];

    static Box GetBox(ushort[][] layers, int start, int end)
    {
        var blocks = layers[start..end].SelectMany(static layer => layer).ToArray();
        var color = GetAverageColor(blocks);
        return new(MathF.Sqrt((float)blocks.Length / (end - start)) / 2, start, end, Shade(color, BottomShade), GetAverageColor(layers[end - 1]));
    }

    static Color GetAverageColor(ushort[] blocks)
    {
        var sum = blocks.Aggregate(Vector4.Zero, static (sum, block) => sum + GetMapColor(block).ToVector()) / Math.Max(blocks.Length, 1);
        return new(sum.X, sum.Y, sum.Z);
    }

    /// <summary>Heights are relative to the ground.</summary>
    public readonly record struct Box(float HalfWidth, float Bottom, float Top, Color BottomColor, Color TopColor);
}
