namespace Tamberlyn.Game.Tests.Core.Simulation;

/// <summary>The real game in a flat world. Cells are given relative to a point on the ground a few blocks from the player.</summary>
public abstract class SimulationTest : RealGameTest
{
    readonly Vector3Int origin;

    protected SimulationTest(string world = FlatWorld)
    {
        EnterWorld(world);
        origin = PlayerCell;
        // The first teleport waits for the chunks around the origin.
        Drive($"teleport {origin.X} {origin.Y} {origin.Z}\nteleport {origin.X} {origin.Y} {origin.Z - 8}");
        RunUntil(() => PlayerCell != origin);
    }

    protected static BlockDataBase Blocks => BlockDataBase.Instance;

    protected static BlockTickSystemMK2 Ticks => (BlockTickSystemMK2)TickSystemProvider.TickSystem!;

    /// <summary>y = 0 is the layer of air just above the ground.</summary>
    protected Vector3Int Cell(int x, int y, int z) => origin + new Vector3Int(x, y, z);

    protected void Put(int x, int y, int z, BlockData block, int state = 0) => NetworkManager.SendUpdateBlockOthers(Cell(x, y, z), (byte)state, (ushort)block.id, dropReplaced: true);

    /// <summary>Air for both ids of an empty cell.</summary>
    protected BlockData At(int x, int y, int z) => BlockProvider.Get(Cell(x, y, z)) is var id && BlockUtil.IsAir(id) ? Blocks.air : BlockDataBase.Get(id)!;

    protected int StateAt(int x, int y, int z) => BlockProvider.GetRotation(origin.X + x, origin.Y + y, origin.Z + z, byte.MaxValue);

    protected static void RunBatches(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Ticks.RunBatch();
    }

    protected static void RunSeconds(double seconds) => RunFrames((int)(seconds * 10), 0.1);
}
