using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>One submesh with its material and model matrix.</summary>
struct DrawItem
{
    public Mesh Mesh;
    public Material Material;
    public int SubMesh;
    public Vector4 RowX, RowY, RowZ;

    /// <summary>Index of the draw's first bone matrix in the queue, or -1 if it is not skinned.</summary>
    public int FirstBone;

    public bool ReceivesShadows;

    /// <summary>Transforms a point from world space to the mesh's. The matrix may rotate and scale, but not shear.</summary>
    public readonly Vector3 ToLocal(Vector3 point)
    {
        var (x, y, z) = (RowX.AsVector3(), RowY.AsVector3(), RowZ.AsVector3());
        var offset = point - new Vector3(RowX.W, RowY.W, RowZ.W);
        return (x * offset.X + y * offset.Y + z * offset.Z) / (x * x + y * y + z * z);
    }
}

/// <summary>
/// A camera's draws, sorted by render queue. Opaque draws are then sorted by material and front to back, transparent ones back to front.
/// The buffers are reused every frame.
/// </summary>
sealed class DrawQueue
{
    DrawItem[] draws = new DrawItem[1024];
    ulong[] keys = new ulong[1024], scratchKeys = new ulong[1024];
    int[] order = new int[1024], scratchOrder = new int[1024];
    readonly List<Vector4> boneRows = [];
    uint depth;

    public int Count { get; private set; }

    /// <summary>The camera's position and axes, for billboards.</summary>
    public Vector3 CameraPosition { get; private set; }

    public Vector3 CameraRight { get; private set; }

    public Vector3 CameraUp { get; private set; }

    /// <inheritdoc cref="Camera.IsHidden"/>
    public Func<Vector3, Vector3, float, bool>? IsHidden { get; set; }

    /// <summary>Draw indices in drawing order; valid after <see cref="Sort"/>.</summary>
    public ReadOnlySpan<int> Order => order.AsSpan(0, Count);

    /// <summary>The bone-to-world matrices of all skinned draws, three rows each.</summary>
    public ReadOnlySpan<Vector4> BoneRows => CollectionsMarshal.AsSpan(boneRows);

    /// <summary>Increases with every <see cref="Begin"/>.</summary>
    public int Version { get; private set; }

    /// <summary>Applies to the draws added next.</summary>
    public bool ReceivesShadows { get; set; }

    public ref readonly DrawItem this[int index] => ref draws[index];

    public void Begin(Transform camera)
    {
        // Draws of an earlier frame must not keep meshes alive.
        if (Count > 0)
            Array.Clear(draws, 0, Count);
        Count = 0;
        boneRows.Clear();
        Version++;
        (CameraPosition, CameraRight, CameraUp) = (camera.Position, camera.Right, camera.Up);
    }

    /// <summary>Sets the position whose distance to the camera sorts the draws added next.</summary>
    public void SetSortPosition(Vector3 center) =>
        // A positive float's bit pattern sorts like its value; the top 24 bits are enough.
        depth = BitConverter.SingleToUInt32Bits(Vector3.DistanceSquared(center, CameraPosition)) >> 7;

    /// <summary>Stores the bones' world matrices and returns the index of the first.</summary>
    public int AddBones(ReadOnlySpan<Transform> bones)
    {
        var first = boneRows.Count / 3;
        foreach (var bone in bones)
        {
            var matrix = Matrix4x4.Transpose(bone.LocalToWorld);
            boneRows.AddRange(matrix.X, matrix.Y, matrix.Z);
        }
        return first;
    }

    public void Add(Mesh mesh, int subMesh, Material material, in Matrix4x4 localToWorld, int firstBone = -1)
    {
        if (Count == draws.Length)
            Grow();
        ref var draw = ref draws[Count];
        draw.Mesh = mesh;
        draw.Material = material;
        draw.SubMesh = subMesh;
        draw.FirstBone = firstBone;
        draw.ReceivesShadows = ReceivesShadows;
        draw.RowX = new Vector4(localToWorld.M11, localToWorld.M21, localToWorld.M31, localToWorld.M41);
        draw.RowY = new Vector4(localToWorld.M12, localToWorld.M22, localToWorld.M32, localToWorld.M42);
        draw.RowZ = new Vector4(localToWorld.M13, localToWorld.M23, localToWorld.M33, localToWorld.M43);
        order[Count] = Count;
        keys[Count++] = GetSortKey(material, depth);
    }

    public void Sort()
    {
        Span<int> counts = stackalloc int[256];
        for (var shift = 0; shift < 64; shift += 8)
            SortByByte(shift, counts);
    }

    static ulong GetSortKey(Material material, uint depth)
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
            scratchKeys[destination] = keys[i];
            scratchOrder[destination] = order[i];
        }
        (keys, scratchKeys) = (scratchKeys, keys);
        (order, scratchOrder) = (scratchOrder, order);
    }

    void Grow()
    {
        var size = draws.Length * 2;
        Array.Resize(ref draws, size);
        Array.Resize(ref keys, size);
        Array.Resize(ref order, size);
        scratchKeys = new ulong[size];
        scratchOrder = new int[size];
    }
}
