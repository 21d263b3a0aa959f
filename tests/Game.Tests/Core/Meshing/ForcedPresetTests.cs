/*
 * Edits blocks on both sides of all six borders of a chunk, once for each forced material preset,
 * and checks that the meshes on display match freshly built ones. The preset must be set before
 * the world is entered, and Dispose restores it.
 */
using static Tamberlyn.World.Chunk;

namespace Tamberlyn.Game.Tests.Core.Meshing;

public sealed class ForcedPresetTests : RealGameTest
{
    /// <summary>
    /// The preset lives in the shared configuration and would otherwise carry over into the worlds
    /// of later tests.
    /// </summary>
    public override void Dispose()
    {
        Config.Instance.forceMaterialModuleType = ModuleType.DefaultNoOverride;
        base.Dispose();
    }

    [Theory]
    [InlineData(ModuleType.Array2D, typeof(ChunkLitArray2DGreedyMesher))]
    [InlineData(ModuleType.Array2DShadow, typeof(ChunkLitShadowArray2DGreedyMesher))]
    [InlineData(ModuleType.Default, typeof(ChunkLitGreedyMesher))]
    [InlineData(ModuleType.DefaultShadow, typeof(ChunkLitGreedyShadowMesher))]
    [InlineData(ModuleType.Cool, typeof(ChunkCoolGreedyMesher))]
    [InlineData(ModuleType.Array2DCoolGreedy, typeof(ChunkArray2DCoolGreedyMesher))]
    public void Edits_at_all_six_chunk_borders_leave_no_stale_face(ModuleType preset, Type lastMesher)
    {
        Config.Instance.forceMaterialModuleType = preset;
        EnterWorld();
        Assert.IsType(lastMesher, _ChunkMesherModules[^2]);
        var chunk = ChunkProvider.SafeGet(PlayerCell.X, PlayerCell.Y - 1, PlayerCell.Z)!;
        // All six neighbours must be there first, since the edits also reach into them and their
        // meshes are compared too.
        RunUntil(() => chunk.neighbors.All(static neighbor => neighbor!.isSpawned));
        foreach (var block in (string[])["brickRed", "air", "glassBlue"])
            for (var side = 0; side < 6; side++)
            {
                // A cell on the border and the one across it.
                var inner = chunk.position + Vector3Int.Truncate(new Vector3(7.5f) + (Vector3)FaceUtil.DirectionFaces[side] * 7.5f) + (side / 2 == 1 ? new(3, 0, 3) : default);
                // Within the chunk, inner is (15, 7, 7) for the +x face, as 7.5 + 7.5 = 15, and
                // (0, 7, 7) for the -x face; 7.5 is truncated to 7. Sides 2 and 3 are moved by 3
                // along x and z.
                foreach (var cell in (Vector3Int[])[inner, inner + FaceUtil.DirectionFaces[side]])
                {
                    Drive($"set-block {cell.X} {cell.Y} {cell.Z} {block}\nwait-for meshing = idle");
                    // An edit at a border can show or hide faces in either chunk, so both are
                    // checked after each one.
                    AssertMeshIsCurrent(chunk);
                    AssertMeshIsCurrent(chunk.neighbors[side]!);
                }
            }
    }

    static void AssertMeshIsCurrent(Chunk chunk)
    {
        // Taken before the mesher runs again, so that the comparison is with what the edit left on
        // display. A chunk without an entity shows nothing and must yield no vertices.
        var shown = chunk.entity?.mesh;
        chunk.RunMesher();
        Assert.Equal(chunk.mesh!.vertices.Items.ToArray(), shown?.Vertices.ToArray() ?? []);
    }
}
