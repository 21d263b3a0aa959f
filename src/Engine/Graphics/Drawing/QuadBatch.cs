using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>A corner of a flat, textured rectangle.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct QuadCorner(Vector2 Position, Vector2 Uv, Pixel Color);

/// <summary>
/// Flat rectangles over the finished picture, for interfaces. Fill it once and keep it: it is drawn in every frame until it is cleared or
/// destroyed, with one draw call for each run of equal texture and clip rectangle.
/// </summary>
public sealed class QuadBatch : EngineObject
{
    static readonly List<QuadBatch> all = [];
    readonly List<QuadCorner> corners = [];
    readonly List<Run> runs = [];
    int order;

    public QuadBatch(int order = 0)
    {
        this.order = order;
        Insert();
    }

    /// <summary>Batches with lower numbers are drawn first; equal ones in the order they were made.</summary>
    public int Order
    {
        get => order;
        set
        {
            if (order == value)
                return;
            order = value;
            all.Remove(this);
            Insert();
        }
    }

    public bool Visible { get; set; } = true;

    /// <summary>From the batch's own units to pixels from the lower left corner of the screen.</summary>
    public Matrix3x2 ToScreen { get; set; } = Matrix3x2.Identity;

    public int QuadCount => corners.Count / 4;

    /// <summary>How many draw calls the batch takes.</summary>
    public int DrawCount => runs.Count;

    public void Clear()
    {
        corners.Clear();
        runs.Clear();
        Version++;
    }

    /// <summary>Adds rectangles, four corners each, around their edge. Without a texture they are plain; the clip rectangle is in the batch's units.</summary>
    public void Add(ReadOnlySpan<QuadCorner> quads, Texture? texture = null, Rect? clip = null)
    {
        if (quads.Length % 4 != 0)
            throw new ArgumentException($"{quads.Length} corners don't make whole rectangles", nameof(quads));
        if (quads.IsEmpty)
            return;
        if (runs.Count == 0 || runs[^1].Texture != texture || runs[^1].Clip != clip)
            runs.Add(new Run(texture, clip, QuadCount, 0));
        CollectionsMarshal.AsSpan(runs)[^1].Count += quads.Length / 4;
        corners.AddRange(quads);
        Version++;
    }

    /// <summary>Adds one upright rectangle.</summary>
    public void Add(Rect place, Pixel color, Texture? texture = null, Rect? uv = null, Rect? clip = null)
    {
        var part = uv ?? new Rect(0, 0, 1, 1);
        Add([
            new(place.Min, part.Min, color),
            new(new(place.X, place.Top), new(part.X, part.Top), color),
            new(place.Max, part.Max, color),
            new(new(place.Right, place.Y), new(part.Right, part.Y), color),
        ], texture, clip);
    }

    internal static IReadOnlyList<QuadBatch> All => all;

    internal int Version { get; private set; }

    internal ReadOnlySpan<QuadCorner> Corners => CollectionsMarshal.AsSpan(corners);

    internal ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(runs);

    /// <summary>What the graphics card was last told; owned by the device.</summary>
    internal object? Prepared;

    protected override void Release()
    {
        all.Remove(this);
        Clear();
    }

    void Insert()
    {
        var place = all.FindIndex(other => other.order > order);
        all.Insert(place < 0 ? all.Count : place, this);
    }

    /// <summary>Rectangles that are drawn together.</summary>
    internal record struct Run(Texture? Texture, Rect? Clip, int First, int Count);
}
