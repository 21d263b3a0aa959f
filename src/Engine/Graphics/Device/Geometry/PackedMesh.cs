using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tamberlyn.Engine;

/// <summary>The 24-byte vertex format of most meshes. Positions and UVs are quantized to power-of-two steps, so grid values stay exact.</summary>
[StructLayout(LayoutKind.Sequential)]
struct SmallVertex
{
    public short X, Y, Z, Layer;
    public short U, V;
    public sbyte NormalX, NormalY, NormalZ;

    /// <summary>127 (read as 1 by shaders) when this vertex's UV step is 1/16 of the mesh's; otherwise 0.</summary>
    public sbyte HasFineUv;
    public Half R, G, B, A;
}

/// <summary>The 36-byte vertex format, for positions or UVs outside the range of <see cref="SmallVertex"/>.</summary>
[StructLayout(LayoutKind.Sequential)]
struct LargeVertex
{
    public Vector3 Position;
    public float Layer;
    public Vector2 Uv;
    public sbyte NormalX, NormalY, NormalZ;

    /// <summary>Always 0. Shaders read it as they do <see cref="SmallVertex.HasFineUv"/>.</summary>
    public sbyte HasFineUv;
    public Half R, G, B, A;
}

/// <summary>Packs a mesh into GPU vertex and index formats. The output is valid until the next <see cref="Pack"/>.</summary>
sealed class PackedMesh
{
    const float MaxSmallPosition = 128;
    const float MaxSmallUv = 32;
    const float MaxSteps = 32767;
    const float FineUvScale = 16;
    byte[] vertices = new byte[64 * 1024];
    byte[] indices = new byte[16 * 1024];
    Vector3[] faceNormals = [];

    public bool IsLarge { get; private set; }

    public bool Has32BitIndices { get; private set; }

    /// <summary>Quantization step of positions, in mesh units.</summary>
    public float PositionStep { get; private set; }

    public float UvStep { get; private set; }

    public int VertexSize => IsLarge ? Marshal.SizeOf<LargeVertex>() : Marshal.SizeOf<SmallVertex>();

    public int IndexSize => Has32BitIndices ? sizeof(uint) : sizeof(ushort);

    public ReadOnlySpan<byte> Vertices => vertices.AsSpan(0, VertexCount * VertexSize);

    public ReadOnlySpan<byte> Indices => indices.AsSpan(0, IndexCount * IndexSize);

    public int VertexCount { get; private set; }

    /// <summary>Total over all submeshes.</summary>
    public int IndexCount { get; private set; }

    public void Pack(Mesh mesh)
    {
        VertexCount = mesh.VertexCount;
        Has32BitIndices = VertexCount > ushort.MaxValue;
        var (position, uv) = (MaxAbsComponent(mesh.Vertices), MaxAbsUv(mesh.Uvs));
        IsLarge = !(position <= MaxSmallPosition && uv <= MaxSmallUv);
        PositionStep = IsLarge ? 1 : StepFor(position);
        UvStep = IsLarge ? 1 : StepFor(uv);
        EnsureCapacity(ref vertices, VertexCount * VertexSize);
        var normals = mesh.Normals.Length >= VertexCount ? mesh.Normals : ComputeFaceNormals(mesh);
        if (IsLarge)
            PackLarge(mesh, normals);
        else
            PackSmall(mesh, normals);
        PackIndices(mesh);
    }

    void PackSmall(Mesh mesh, ReadOnlySpan<Vector3> normals)
    {
        var target = MemoryMarshal.Cast<byte, SmallVertex>(vertices.AsSpan(0, VertexCount * VertexSize));
        var positions = mesh.Vertices;
        var uvs = mesh.Uvs;
        var colors = mesh.Colors;
        var (steps, uvSteps) = (1 / PositionStep, 1 / UvStep);
        for (var i = 0; i < target.Length; i++)
        {
            ref var vertex = ref target[i];
            var position = positions[i] * steps;
            vertex.X = (short)MathF.Round(position.X);
            vertex.Y = (short)MathF.Round(position.Y);
            vertex.Z = (short)MathF.Round(position.Z);
            var uv = i < uvs.Length ? uvs[i] : default;
            // Small UVs get a finer step, so that tiled faces in the same mesh don't cost atlas faces their precision.
            var isFine = Math.Max(Math.Abs(uv.X), Math.Abs(uv.Y)) * uvSteps * FineUvScale <= MaxSteps;
            var vertexUvSteps = isFine ? uvSteps * FineUvScale : uvSteps;
            vertex.U = (short)MathF.Round(uv.X * vertexUvSteps);
            vertex.V = (short)MathF.Round(uv.Y * vertexUvSteps);
            vertex.HasFineUv = isFine ? sbyte.MaxValue : (sbyte)0;
            vertex.Layer = (short)uv.Z;
            (vertex.NormalX, vertex.NormalY, vertex.NormalZ) = PackNormal(normals[i]);
            // R, G, B and A are contiguous, so one write sets all four.
            Unsafe.As<Half, ulong>(ref vertex.R) = PackColor(i < colors.Length ? colors[i] : Color.White);
        }
    }

    void PackLarge(Mesh mesh, ReadOnlySpan<Vector3> normals)
    {
        var target = MemoryMarshal.Cast<byte, LargeVertex>(vertices.AsSpan(0, VertexCount * VertexSize));
        var positions = mesh.Vertices;
        var uvs = mesh.Uvs;
        var colors = mesh.Colors;
        for (var i = 0; i < target.Length; i++)
        {
            ref var vertex = ref target[i];
            vertex.Position = positions[i];
            var uv = i < uvs.Length ? uvs[i] : default;
            vertex.Uv = new Vector2(uv.X, uv.Y);
            vertex.HasFineUv = 0;
            vertex.Layer = uv.Z;
            (vertex.NormalX, vertex.NormalY, vertex.NormalZ) = PackNormal(normals[i]);
            // R, G, B and A are contiguous, so one write sets all four.
            Unsafe.As<Half, ulong>(ref vertex.R) = PackColor(i < colors.Length ? colors[i] : Color.White);
        }
    }

    void PackIndices(Mesh mesh)
    {
        IndexCount = 0;
        for (var subMesh = 0; subMesh < mesh.SubMeshCount; subMesh++)
            IndexCount += mesh.GetIndices(subMesh).Length;
        // Ranges in the shared index buffer are aligned to 4 bytes.
        EnsureCapacity(ref indices, IndexCount * IndexSize + sizeof(uint));
        var next = 0;
        for (var subMesh = 0; subMesh < mesh.SubMeshCount; subMesh++)
        {
            var source = mesh.GetIndices(subMesh);
            if (Has32BitIndices)
                MemoryMarshal.AsBytes(source).CopyTo(indices.AsSpan(next * sizeof(uint)));
            else
            {
                var target = MemoryMarshal.Cast<byte, ushort>(indices.AsSpan())[next..];
                for (var i = 0; i < source.Length; i++)
                    target[i] = (ushort)source[i];
            }
            next += source.Length;
        }
    }

    /// <summary>
    /// Face normals for meshes that have none. On double-sided quads the sign is arbitrary; shaders flip it towards the camera.
    /// </summary>
    ReadOnlySpan<Vector3> ComputeFaceNormals(Mesh mesh)
    {
        if (faceNormals.Length < VertexCount)
            faceNormals = new Vector3[VertexCount * 2];
        var positions = mesh.Vertices;
        for (var subMesh = 0; subMesh < mesh.SubMeshCount; subMesh++)
        {
            var indices = mesh.GetIndices(subMesh);
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
                if ((uint)a >= (uint)VertexCount || (uint)b >= (uint)VertexCount || (uint)c >= (uint)VertexCount)
                    continue;
                faceNormals[a] = faceNormals[b] = faceNormals[c] = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            }
        }
        for (var i = 0; i < VertexCount; i++)
            if (faceNormals[i].LengthSquared() > 1e-12f)
                faceNormals[i] = Vector3.Normalize(faceNormals[i]);
        return faceNormals.AsSpan(0, VertexCount);
    }

    /// <summary>Converts four floats to halves with SIMD. Scalar conversion would take longer than packing the rest of the vertex.</summary>
    static ulong PackColor(Color color)
    {
        var bits = Unsafe.BitCast<Color, Vector128<uint>>(color);
        var sign = bits & Vector128.Create(0x80000000);
        var magnitude = Vector128.Min((bits ^ sign).AsSingle(), Vector128.Create((float)Half.MaxValue));
        // Multiplying by 2^-112 rebiases the exponent for half precision and handles subnormals.
        var halves = (magnitude * Vector128.Create(1.92592994e-34f)).AsUInt32() + Vector128.Create(0x1000u) >>> 13 | sign >>> 16;
        return Vector128.Narrow(halves, halves).AsUInt64()[0];
    }

    static (sbyte, sbyte, sbyte) PackNormal(Vector3 normal) =>
        ((sbyte)MathF.Round(normal.X * 127), (sbyte)MathF.Round(normal.Y * 127), (sbyte)MathF.Round(normal.Z * 127));

    /// <summary>The smallest power-of-two step at which the largest value fits in a short.</summary>
    static float StepFor(float largest)
    {
        var step = 1f / 16384;
        while (largest / step > MaxSteps)
            step *= 2;
        return step;
    }

    static float MaxAbsComponent(ReadOnlySpan<Vector3> values)
    {
        var largest = Vector3.Zero;
        foreach (var value in values)
            largest = Vector3.Max(largest, Vector3.Abs(value));
        return Math.Max(largest.X, Math.Max(largest.Y, largest.Z));
    }

    static float MaxAbsUv(ReadOnlySpan<Vector3> values)
    {
        var largest = Vector3.Zero;
        foreach (var value in values)
            largest = Vector3.Max(largest, Vector3.Abs(value));
        return Math.Max(largest.X, largest.Y);
    }

    static void EnsureCapacity(ref byte[] buffer, int magnitude)
    {
        if (buffer.Length < magnitude)
            buffer = new byte[magnitude * 2];
    }
}
