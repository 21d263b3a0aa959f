using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>
/// Builds a mesh of particles that a vertex shader animates from the time alone (see ShaderParticles.inc.glsl).
/// All four vertices of a particle have the same position; the UV selects the corner, and the red channel holds the particle's index.
/// </summary>
sealed class ShaderParticleMesh(string name)
{
    static readonly Vector2[] corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    readonly List<Vector3> positions = [];
    readonly List<Vector3> normals = [];
    readonly List<Vector2> uvs = [];
    readonly List<Color> colors = [];
    readonly List<List<int>> subMeshes = [];

    public Mesh Mesh { get; } = new(name);

    public void Add(int subMesh, Vector3 position, int index)
    {
        while (subMeshes.Count <= subMesh)
            subMeshes.Add([]);
        var first = positions.Count;
        subMeshes[subMesh].AddRange(first, first + 1, first + 2, first, first + 2, first + 3);
        positions.AddRange(position, position, position, position);
        var color = new Color(index, 0, 0);
        colors.AddRange(color, color, color, color);
        // These are the same for every particle, so they are kept between builds. The normals save the engine from computing them.
        if (uvs.Count > first)
            return;
        uvs.AddRange(corners);
        normals.AddRange(Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY);
    }

    /// <summary>Replaces the mesh's content with the particles added since the last call.</summary>
    /// <param name="bounds">Must enclose the particles wherever the shader moves them.</param>
    public void Apply(Bounds bounds)
    {
        Mesh.SetVertices(CollectionsMarshal.AsSpan(positions));
        Mesh.SetNormals(CollectionsMarshal.AsSpan(normals)[..positions.Count]);
        Mesh.SetUvs(CollectionsMarshal.AsSpan(uvs)[..positions.Count]);
        Mesh.SetColors(CollectionsMarshal.AsSpan(colors));
        for (var i = 0; i < Mesh.SubMeshCount && i < subMeshes.Count; i++)
        {
            Mesh.SetIndices(CollectionsMarshal.AsSpan(subMeshes[i]), i);
            subMeshes[i].Clear();
        }
        Mesh.Bounds = bounds;
        positions.Clear();
        colors.Clear();
    }

    /// <summary>Makes the object draw the mesh, with one submesh per material.</summary>
    public void AddRenderer(SceneObject holder, Material[] materials)
    {
        if (Mesh.SubMeshCount != materials.Length)
            Mesh.SubMeshCount = materials.Length;
        holder.Add<MeshFilter>().SharedMesh = Mesh;
        var renderer = holder.Add<MeshRenderer>();
        (renderer.SharedMaterials, renderer.CastShadows) = (materials, false);
    }
}
