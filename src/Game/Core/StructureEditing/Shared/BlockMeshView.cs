/*
 * Turns a dictionary of blocks into two meshes, one for all blocks and a second with a cube per
 * air cell. Show only stores the request, and the next late frame that can draw takes it, so
 * several calls within a frame cost one rebuild and the last one wins. The view owns both meshes
 * and the marker's material, and releases them when it is destroyed.
 */
namespace Tamberlyn.Game;

/// <summary>Draws an editor's blocks as one mesh, as they will look in a world. Air blocks, which carve the terrain, are outlined.</summary>
public sealed class BlockMeshView : Component
{
    public static readonly Vector3 SunDirection = new(-0.3f, 0.75f, -0.55f);

    IReadOnlyDictionary<Vector3Int, BuilderBlock>? pendingBlocks;
    BuilderMarker airCells = null!;
    Mesh? mesh;
    Mesh? airMesh;

    /// <summary>Cell (0, 0, 0) is centered on the new object.</summary>
    public static BlockMeshView Build(string name, Transform parent)
    {
        var view = new SceneObject(name, parent).Add<BlockMeshView>();
        view.airCells = new("Air", null, view.Transform);
        view.airCells.SetColors(Color.White.WithAlpha(0.12f), Color.White.WithAlpha(0.6f));
        return view;
    }

    /// <summary>The mesh is rebuilt at most once per frame.</summary>
    public void Show(IReadOnlyDictionary<Vector3Int, BuilderBlock> blocks) => pendingBlocks = blocks;

    protected override void OnLateFrame()
    {
        // A request stays pending until the custom meshes are ready, and is then drawn without
        // another call to Show.
        if (pendingBlocks is not { } blocks || App.IsHeadless || !ChunkCustomMesh.Ready.IsCompleted)
            return;
        pendingBlocks = null;
        var box = CellBox.Around(blocks.Keys);
        var diorama = new Diorama(box.Min, box.Size);
        foreach (var (cell, block) in blocks)
            diorama.Set(cell, block.StoredId, block.StoredState);
        // The old meshes must go before the fields are overwritten, because nothing else here
        // keeps a reference to them.
        DestroyMeshes();
        mesh = new DioramaMesh(diorama, viewpoint: null, SunDirection).AddRenderer(SceneObject);
        airCells.Root.Get<MeshFilter>()!.SharedMesh = airMesh = CreateCubes([.. blocks.Where(static entry => entry.Value.Id == BlockDataBase.AirID).Select(static entry => entry.Key)]);
    }

    protected override void OnDestroy()
    {
        DestroyMeshes();
        airCells.Dispose();
    }

    static Mesh? CreateCubes(Vector3Int[] cells)
    {
        if (cells.Length == 0)
            return null;
        var cube = PrimitiveMeshes.Cube;
        var (vertices, uvs, indices) = (cube.Vertices.ToArray(), cube.Uvs.ToArray(), cube.GetIndices().ToArray());
        var result = new Mesh("Air");
        // Shrinking each cube to 0.96 around its cell's center leaves a gap of 0.04 between
        // neighboring air cells.
        result.SetVertices(cells.SelectMany(cell => vertices.Select(vertex => cell + vertex * 0.96f)).ToArray());
        result.SetUvs(cells.SelectMany(_ => uvs).ToArray());
        // Each copy's indices skip the vertices of the cubes before it: with 24 vertices per cube,
        // index 5 of the third cube becomes 5 + 2 * 24 = 53.
        result.SetIndices(cells.SelectMany((_, i) => indices.Select(index => index + i * vertices.Length)).ToArray());
        return result;
    }

    void DestroyMeshes()
    {
        Destroy(mesh);
        Destroy(airMesh);
    }
}
