/*
 * Holds the blocks of a previewed building and draws those not yet placed. Show, Clear and
 * MarkPlaced change the block data and raise isMeshOutdated; OnLateFrame then has the builder
 * refill the mesh, so several changes before it cost a single rebuild. Two child renderers share
 * that mesh, one with the depth materials and one with the color materials. The component has to
 * come from Build, which sets both renderers.
 */
namespace Tamberlyn.Game;

/// <summary>The blocks of a building preview, drawn as one mesh around the pivot. The mesh is rebuilt in the frame in which a block is removed.</summary>
public sealed class BuildingGhost : Component
{
    readonly List<BuildingTemplateBlock> blocks = [];
    readonly Dictionary<Vector3Int, BuildingTemplateBlock> blocksByOffset = [];
    /// <summary>
    /// One pair for each texture met so far, kept across calls of Show and destroyed with the
    /// component.
    /// </summary>
    readonly Dictionary<Texture, (Material Depth, Material Color)> materials = [];
    readonly GhostMeshBuilder builder = new();
    readonly Mesh mesh = new(nameof(BuildingGhost));

    MeshRenderer depthRenderer = null!;
    MeshRenderer colorRenderer = null!;
    Color color = Color.White;
    bool isMeshOutdated;

    /// <summary>In build order.</summary>
    public IReadOnlyList<BuildingTemplateBlock> Blocks => blocks;

    public int PlacedCount { get; private set; }

    public static BuildingGhost Build(Transform parent)
    {
        var ghost = new SceneObject(nameof(BuildingGhost), parent).Add<BuildingGhost>();
        (ghost.depthRenderer, ghost.colorRenderer) = (ghost.AddRenderer("Depth"), ghost.AddRenderer("Color"));
        return ghost;
    }

    public void Show(IEnumerable<TemplateCell> cells, int layer)
    {
        Clear();
        // The new block is created before Add runs, so blocks.Count is the index it is about to
        // get, 0 for the first. If two cells share an offset, both stay in the list, but Find
        // returns the later one.
        foreach (var cell in cells)
            blocks.Add(blocksByOffset[cell.Offset] = new BuildingTemplateBlock(cell, blocks.Count));
        RenderLayers.SetLayer(Transform, layer);
    }

    public void Clear()
    {
        blocks.Clear();
        blocksByOffset.Clear();
        (PlacedCount, isMeshOutdated) = (0, true);
    }

    /// <summary>The block at an offset from the pivot, placed or not.</summary>
    public BuildingTemplateBlock? Find(Vector3Int offset) => blocksByOffset.GetValueOrDefault(offset);

    public void MarkPlaced(BuildingTemplateBlock block)
    {
        // A repeated call for the same block must not raise PlacedCount again.
        if (!block.IsActive)
            return;
        (block.IsActive, isMeshOutdated) = (false, true);
        PlacedCount++;
    }

    /// <summary>
    /// The value is stored as well, because GetMaterials gives it to materials created later for
    /// new textures.
    /// </summary>
    public void SetColor(Color value)
    {
        color = value;
        foreach (var pair in materials.Values)
            pair.Color.Color = value;
    }

    protected override void OnLateFrame()
    {
        if (!isMeshOutdated)
            return;
        isMeshOutdated = false;
        // Entry i belongs to submesh i, so both material arrays must keep the order that Fill
        // returns.
        var pairs = Array.ConvertAll(builder.Fill(mesh, this), GetMaterials);
        depthRenderer.SharedMaterials = Array.ConvertAll(pairs, static pair => pair.Depth);
        colorRenderer.SharedMaterials = Array.ConvertAll(pairs, static pair => pair.Color);
    }

    protected override void OnDestroy()
    {
        Destroy(mesh);
        foreach (var pair in materials.Values)
        {
            Destroy(pair.Depth);
            Destroy(pair.Color);
        }
    }

    MeshRenderer AddRenderer(string name)
    {
        var child = new SceneObject(name, Transform);
        child.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = child.Add<MeshRenderer>();
        renderer.CastShadows = false;
        return renderer;
    }

    (Material Depth, Material Color) GetMaterials(Texture texture)
    {
        if (!materials.TryGetValue(texture, out var pair))
            materials[texture] = pair = (new(Shader.Find("GhostDepth")) { MainTexture = texture }, new(Shader.Find("Ghost")) { MainTexture = texture, Color = color });
        return pair;
    }
}
