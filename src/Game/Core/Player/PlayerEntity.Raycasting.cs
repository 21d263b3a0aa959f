namespace Tamberlyn.Game;

/// <summary>
/// Asks for meshes of the chunks that the player can see. Every other sweep looks around instead of ahead, so that what lies behind
/// is there when the player turns.
/// </summary>
public sealed partial class PlayerEntity
{
    const int Rounds = 25;

    static readonly (Vector3 Forward, Vector3 Right, Vector3 Up)[] views =
    [
        (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), (Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY),
        (-Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), (Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ),
    ];

    readonly ViewSweep sweep = new();
    int sweeps;

    /// <summary>Takes up what the last sweep saw and starts the next, once a frame.</summary>
    void DoRaycasting()
    {
        if (sweep.IsRunning || !camera.Exists())
            return;
        foreach (var chunk in sweep.Found)
            Show(chunk);
        sweeps++;
        if (sweeps % 2 == 0)
        {
            var (forward, right, up) = views[sweeps / 2 % views.Length];
            sweep.Start(camera.Transform.Position, forward, right, up, sweeps / 2 / views.Length % Rounds);
            return;
        }
        var height = MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        var turn = camera.Transform.Rotation;
        sweep.Start(camera.Transform.Position, Vector3.Transform(Vector3.UnitZ, turn),
            Vector3.Transform(Vector3.UnitX, turn) * height * camera.Aspect, Vector3.Transform(Vector3.UnitY, turn) * height, sweeps / 2 % Rounds);
    }

    void Show(Chunk chunk)
    {
        chunk.isAddedToRaycastList = false;
        if (!chunk.isSpawned || chunk.isAbortRender)
            return;
        if (IsMeshDue(chunk))
        {
            chunk.isRaycasted = true;
            WorldGeneration.AddToMesherShow(chunk);
        }
        chunk.UpdateInfoSidesToDraw(lastPlayerChunkPosition, isSetBool: true);
    }

    static bool IsMeshDue(Chunk chunk) =>
        !chunk.isRaycasted || chunk.isShouldRenderNewSides || chunk.renderedSides != chunk.pendingRenderSides
        || chunk.currentMeshGeneration != Chunk.GenerationType.Full && chunk.targetMeshGeneration == Chunk.GenerationType.Full;
}
