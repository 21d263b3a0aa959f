/*
 * Gives mesher tests a chunk with known surroundings and runs meshing stages on it. The
 * constructor fills the chunk at 64,64,64 and its loaded neighbours with air; a test then places
 * blocks with Put and calls RunStages or Prepare. Blocks have to be in place before either call,
 * because both hand the chunk to the first stage at once. The forced array mode is static and
 * would outlive the test, so Dispose clears it.
 */
namespace Tamberlyn.World.Tests.Meshing;

/// <summary>A chunk and its 26 neighbours, filled with sunlit air.</summary>
public abstract class MesherTest : WorldTest
{
    protected Chunk chunk = null!;

    protected MesherTest()
    {
        ChunkCustomMesh.InitializeNow();
        MaterialDataBase.Initialize();
        UsePreset(Chunk.ModuleType.Default);
        MoveTo(64, 64, 64);
    }

    protected static BlockDataBase Blocks => BlockDataBase.Instance;

    protected static BlockData RotatingCube =>
        BlockDataBase.blockDb.Where(block => block is { shape: BlockShape.Cube, light: 0, rotation: not BlockRotation.None }).MaxBy(block => block!.materialIds.Length)!;

    protected IEnumerable<Chunk> Neighborhood => Enumerable.Range(0, 27).Select(chunk.GetNeighborhoodChunk).OfType<Chunk>();

    public override void Dispose()
    {
        ChunkMesh.ForcedArray2D = null;
        base.Dispose();
    }

    protected static void UsePreset(Chunk.ModuleType preset)
    {
        ChunkMesh.ForcedArray2D = preset is Chunk.ModuleType.Array2D or Chunk.ModuleType.Array2DShadow or Chunk.ModuleType.Array2DCoolGreedy;
        Chunk.SetMaterialModule(preset);
    }

    protected void MoveTo(int x, int y, int z)
    {
        chunk = ChunkAt(x, y, z);
        // Fresh arrays wipe whatever the world held here; 0x0F is sunlight 15 in the low four bits
        // and block light 0 in the high four.
        foreach (var part in Neighborhood)
        {
            (part.blocks, part.Rotations, part.lights) = (new ushort[4096], new byte[4096], [.. Enumerable.Repeat((byte)0x0F, 4096)]);
            part.isFilledBlockData = part.isFilledLightData = true;
            // Six set bits, one for each side; a test about a single side narrows this afterwards.
            part.pendingRenderSides = 63;
        }
    }

    /// <summary>Coordinates are relative to the chunk and may lie in its neighbours.</summary>
    protected void Put(int x, int y, int z, int block, byte state = 0, byte light = 0x0F)
    {
        // At the starting position an x of -1 becomes world x 63, so the write lands in the left
        // neighbour's arrays.
        var position = chunk.position + new Vector3Int(x, y, z);
        var (target, cell) = (ChunkAt(position.X, position.Y, position.Z), ChunkCells.IndexOf(position));
        (target.blocks![cell], target.Rotations![cell], target.lights![cell]) = ((ushort)block, state, light);
    }

    /// <summary>Runs the stages after the first one of every preset.</summary>
    protected ChunkMesh RunStages(params IChunkMesherModule[] stages)
    {
        var data = Prepare();
        foreach (var stage in stages)
            stage.Execute(data);
        return chunk.mesh!;
    }

    protected ChunkMesherData Prepare()
    {
        var data = ChunkMesherData.Acquire(chunk);
        new ChunkPrepareMesher().Execute(data);
        return data;
    }
}
