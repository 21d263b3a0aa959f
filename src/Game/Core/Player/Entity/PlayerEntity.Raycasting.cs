namespace Tamberlyn.Game;

/// <summary>
/// Requests meshes for the chunks that the player can see. Each sweep covers the camera's frustum and two of the six axis directions,
/// so that chunks behind the player are ready when the camera turns.
/// </summary>
public sealed partial class PlayerEntity
{
    static readonly (Vector3 Forward, Vector3 Right, Vector3 Up)[] views =
    [
        (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), (Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY),
        (-Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), (Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ),
    ];

    /// <summary>Sweeping pauses after this many sweeps without a change, since every ray has been cast by then.</summary>
    const int FullRound = 75;

    readonly ViewSweep sweep = new();
    int sweeps;
    int sweepsSinceChange;
    (Vector3, Quaternion, int) lastLook;

    /// <summary>Processes the last sweep's results and starts the next sweep. Called once per frame.</summary>
    void DoRaycasting()
    {
        if (sweep.IsRunning || !camera.Exists())
            return;
        foreach (var chunk in sweep.Found)
            Show(chunk);
        sweep.Found.Clear();
        var turn = camera.Transform.Rotation;
        var look = (camera.Transform.Position, turn, Chunk.Looks);
        sweepsSinceChange = look == lastLook ? sweepsSinceChange + 1 : 0;
        lastLook = look;
        if (sweepsSinceChange > FullRound)
            return;
        var height = MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        sweep.Add(Vector3.Transform(Vector3.UnitZ, turn), Vector3.Transform(Vector3.UnitX, turn) * height * camera.Aspect, Vector3.Transform(Vector3.UnitY, turn) * height, sweeps);
        for (var i = 0; i < 2; i++)
        {
            var (forward, right, up) = views[(sweeps * 2 + i) % views.Length];
            sweep.Add(forward, right, up, sweeps * 2 / views.Length);
        }
        sweeps++;
        sweep.Start(camera.Transform.Position);
    }

    void Show(Chunk chunk)
    {
        chunk.isAddedToRaycastList = false;
        if (!chunk.isSpawned || chunk.isAbortRender)
            return;
        chunk.UpdateInfoSidesToDraw(lastPlayerChunkPosition, isSetBool: true);
        if ((!chunk.isRaycasted || chunk.isShouldRenderNewSides) && !WorldGeneration.IsNeighborComing(chunk))
        {
            chunk.isRaycasted = true;
            WorldGeneration.AddToMesherShow(chunk);
        }
    }
}
