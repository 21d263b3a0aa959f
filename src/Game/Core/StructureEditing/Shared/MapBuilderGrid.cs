/*
 * Builds a floor quad, four wall quads and an island of blocks once, then fits them to the grid
 * size in the settings. Each frame compares that size with the last one used and lays everything
 * out again if it differs, so whoever changes the settings need not notify the grid. The same
 * frame then shows or hides each wall by the camera's position.
 */
namespace Tamberlyn.Game;

/// <summary>Draws the editor's grid on a floating island: the floor, and those walls that the camera sees from inside.</summary>
public sealed class MapBuilderGrid : Component
{
    const int IslandMargin = 2;
    const int IslandDepth = 3;

    /// <summary>Keeps the lines off the faces of the blocks.</summary>
    const float Gap = 0.01f;

    /// <summary>
    /// These point into the grid. A wall and its normal share an index, so both arrays must keep
    /// the same order.
    /// </summary>
    static readonly Vector3[] wallNormals = [Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitX];

    SettingsStructureBuilder settings = null!;
    BuilderMarker floor = null!;
    BuilderMarker[] walls = [];
    BlockMeshView island = null!;
    /// <summary>
    /// The size last laid out. It starts at zero, which the settings never allow, so the first
    /// frame always runs Resize.
    /// </summary>
    Vector3Int size;

    public static void Build(SettingsStructureBuilder settings)
    {
        var grid = new SceneObject(nameof(MapBuilderGrid)).Add<MapBuilderGrid>();
        grid.settings = settings;
        grid.floor = new("Floor", PrimitiveMeshes.Quad, grid.Transform);
        grid.floor.SetColors(Color.White.WithAlpha(0.1f), Color.White.WithAlpha(0.6f));
        grid.walls = Array.ConvertAll(wallNormals, _ => new BuilderMarker("Wall", PrimitiveMeshes.Quad, grid.Transform));
        foreach (var wall in grid.walls)
            wall.SetColors(Color.White.WithAlpha(0.08f), Color.White.WithAlpha(0.4f));
        grid.island = BlockMeshView.Build("Island", grid.Transform);
        // Block meshes are centered on their cells, so half a block up puts the top of layer -1 at
        // height 0, just under the floor.
        grid.island.Transform.LocalPosition = CellPicker.ToPos(Vector3Int.Zero);
    }

    protected override void OnFrame()
    {
        if (size != settings.GridSize)
            Resize();
        if (Camera.Main is not { } camera)
            return;
        // Positive means that the camera is on the inner side of the wall's plane. With the wall
        // at x = -0.51 and normal +X, a camera at x = 3 shows it and one at x = -5 hides it.
        for (var i = 0; i < walls.Length; i++)
            walls[i].Root.SetActive(Vector3.Dot(camera.Transform.Position - walls[i].Root.Transform.Position, wallNormals[i]) > 0);
    }

    protected override void OnDestroy()
    {
        floor.Dispose();
        Array.ForEach(walls, static wall => wall.Dispose());
    }

    void Resize()
    {
        size = settings.GridSize;
        // Cells are centered on whole x and z but start at whole y, so only x and z shift by half:
        // a size of 16 gives (7.5, 8, 7.5).
        var center = (Vector3)size / 2 - new Vector3(0.5f, 0, 0.5f);
        floor.SetPlane(center with { Y = Gap }, new(90, 0, 0), size.X, size.Z);
        foreach (var (i, normal) in wallNormals.Index())
            walls[i].SetPlane(center - normal * ((Vector3)size / 2 + new Vector3(Gap)), new(0, normal.X * 90, 0), normal.X != 0 ? size.Z : size.X, size.Y);
        island.Show(CreateIsland());
    }

    Dictionary<Vector3Int, BuilderBlock> CreateIsland()
    {
        var blocks = BlockDataBase.Instance;
        // Both corners are inclusive: a width of 16 gives x from -2 to 17, and y runs from -3 to
        // -1.
        var box = new CellBox(new(-IslandMargin, -IslandDepth, -IslandMargin), new(size.X + IslandMargin - 1, -1, size.Z + IslandMargin - 1));
        return box.ToDictionary(static cell => cell, cell => new BuilderBlock((cell.Y == -1 ? blocks.dirtGrassGreen : cell.Y == -IslandDepth ? blocks.stone : blocks.dirt).id, 0));
    }
}
