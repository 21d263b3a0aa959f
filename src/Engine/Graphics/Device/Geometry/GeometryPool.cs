using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Allocates GPU memory for meshes from a few large shared buffers.</summary>
sealed class GeometryPool(GL gl, uint instanceBuffer)
{
    /// <summary>Capacity of a page in vertices, and in 4-byte words of indices.</summary>
    const int PageSize = 512 * 1024;

    /// <summary>The first page of each vertex format is smaller: some drivers clear a new page, which would delay the start.</summary>
    const int FirstPageSize = 96 * 1024;

    readonly List<GeometryPage> pages = [];
    readonly PackedMesh packed = new();

    public GL Gl => gl;

    /// <summary>Returns the mesh's GPU copy, uploading it first if it is missing or out of date.</summary>
    public GpuMesh GetOrUpload(Mesh mesh)
    {
        // A mesh may outlive the GL context it was last drawn in.
        if (mesh.GpuData is not { } gpuMesh || gpuMesh.Pool != this)
            mesh.GpuData = gpuMesh = new GpuMesh(this);
        if (gpuMesh.Version != mesh.Version)
            gpuMesh.Upload(mesh, packed);
        return gpuMesh;
    }

    public (GeometryPage Page, int FirstVertex, int FirstIndexByte) Allocate(bool isLarge, int vertexCount, int indexBytes)
    {
        foreach (var page in pages)
            if (page.IsLarge == isLarge && page.TryAllocate(vertexCount, indexBytes, out var vertex, out var index))
                return (page, vertex, index);
        var size = pages.Exists(page => page.IsLarge == isLarge) ? PageSize : FirstPageSize;
        pages.Add(new GeometryPage(gl, isLarge, Math.Max(size, vertexCount), Math.Max(size, indexBytes / sizeof(uint) + 1), instanceBuffer));
        if (!pages[^1].TryAllocate(vertexCount, indexBytes, out var firstVertex, out var firstIndex))
            throw new InvalidOperationException($"No room for a mesh of {vertexCount} vertices");
        return (pages[^1], firstVertex, firstIndex);
    }

    public void Delete()
    {
        foreach (var page in pages)
            page.Delete();
        pages.Clear();
    }
}
