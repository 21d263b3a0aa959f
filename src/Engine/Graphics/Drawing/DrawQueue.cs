using System.Numerics;
using System.Runtime.CompilerServices;

namespace Tamberlyn.Engine;

/// <summary>One submesh with its material and model matrix.</summary>
struct Draw
{
    public Mesh Mesh;
    public Material Material;
    public int Part;
    public Vector4 RowX, RowY, RowZ;
}

/// <summary>
/// A camera's draws, sorted by render queue. Opaque draws are then sorted by material and front to back, transparent ones back to front.
/// The buffers are reused every frame.
/// </summary>
sealed class DrawQueue
{
    Draw[] draws = new Draw[1024];
    ulong[] keys = new ulong[1024], otherKeys = new ulong[1024];
    int[] order = new int[1024], otherOrder = new int[1024];
    uint depth;

    public int Count { get; private set; }

    /// <summary>The camera's position and axes, for billboards.</summary>
    public Vector3 Eye { get; private set; }

    public Vector3 Right { get; private set; }

    public Vector3 Up { get; private set; }

    /// <summary>Draw indices in drawing order; valid after <see cref="Sort"/>.</summary>
    public ReadOnlySpan<int> Order => order.AsSpan(0, Count);

    public ref readonly Draw this[int index] => ref draws[index];

    public void Begin(Transform camera)
    {
        // Draws of an earlier frame must not keep meshes alive.
        if (Count > 0)
            Array.Clear(draws, 0, Count);
        Count = 0;
        (Eye, Right, Up) = (camera.Position, camera.Right, camera.Up);
    }

    /// <summary>Sets the position whose distance to the camera sorts the draws added next.</summary>
    public void Focus(Vector3 center) =>
        // A positive float's bit pattern sorts like its value; the top 24 bits are enough.
        depth = BitConverter.SingleToUInt32Bits(Vector3.DistanceSquared(center, Eye)) >> 7;

    public void Add(Mesh mesh, int part, Material material, in Matrix4x4 place)
    {
        if (Count == draws.Length)
            Grow();
        ref var draw = ref draws[Count];
        draw.Mesh = mesh;
        draw.Material = material;
        draw.Part = part;
        draw.RowX = new Vector4(place.M11, place.M21, place.M31, place.M41);
        draw.RowY = new Vector4(place.M12, place.M22, place.M32, place.M42);
        draw.RowZ = new Vector4(place.M13, place.M23, place.M33, place.M43);
        order[Count] = Count;
        keys[Count++] = KeyOf(material, depth);
    }

    public void Sort()
    {
        Span<int> counts = stackalloc int[256];
        for (var shift = 0; shift < 64; shift += 8)
            SortByByte(shift, counts);
    }

    static ulong KeyOf(Material material, uint depth)
    {
        var queue = (ulong)Math.Clamp(material.RenderQueue, 0, 0xFFFF) << 48;
        return material.RenderQueue >= RenderQueue.Transparent
            ? queue | (ulong)(0xFFFFFF - depth) << 24 | material.SortId & 0xFFFFFF
            : queue | (ulong)(material.SortId & 0xFFFFFF) << 24 | depth;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void SortByByte(int shift, Span<int> counts)
    {
        counts.Clear();
        for (var i = 0; i < Count; i++)
            counts[(int)(keys[i] >> shift) & 0xFF]++;
        if (Count == 0 || counts[(int)(keys[0] >> shift) & 0xFF] == Count)
            return;
        var start = 0;
        for (var i = 0; i < 256; i++)
            (counts[i], start) = (start, start + counts[i]);
        for (var i = 0; i < Count; i++)
        {
            var destination = counts[(int)(keys[i] >> shift) & 0xFF]++;
            otherKeys[destination] = keys[i];
            otherOrder[destination] = order[i];
        }
        (keys, otherKeys) = (otherKeys, keys);
        (order, otherOrder) = (otherOrder, order);
    }

    void Grow()
    {
        var size = draws.Length * 2;
        Array.Resize(ref draws, size);
        Array.Resize(ref keys, size);
        Array.Resize(ref order, size);
        otherKeys = new ulong[size];
        otherOrder = new int[size];
    }
}
