namespace Tamberlyn.Game;

/// <summary>
/// Requests meshes for the chunks that can be seen. Each sweep covers the camera's frustum and two of the six axis directions,
/// so that chunks behind the player are ready when the camera turns.
/// </summary>
sealed class VisibleChunkSearch
{
    static readonly (Vector3 Forward, Vector3 Right, Vector3 Up)[] axisViews =
    [
        (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), (Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY),
        (-Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), (Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ),
    ];

    /// <summary>Sweeping pauses after this many sweeps without a change, since every ray has been cast by then.</summary>
    const int SweepsPerFullScan = 75;

    readonly ViewSweep sweep = new();
    int sweepCount;
    int sweepsSinceChange;
    (Vector3, Quaternion, int) lastViewState;

    /// <summary>Meshes have been requested for all that can be seen from here.</summary>
    public bool IsComplete => sweepsSinceChange > SweepsPerFullScan && !sweep.isRaycasting;

    /// <summary>Processes the last sweep's results and starts the next sweep. Called once per frame.</summary>
    /// <param name="playerChunk">The origin of the player's chunk.</param>
    public void Update(Camera view, Vector3Int playerChunk)
    {
        if (sweep.isRaycasting)
            return;
        foreach (var chunk in sweep.VisibleChunks)
            RequestMesh(chunk, playerChunk);
        sweep.VisibleChunks.Clear();
        var rotation = view.Transform.Rotation;
        var viewState = (view.Transform.Position, rotation, Chunk.MeshInvalidationCount);
        sweepsSinceChange = viewState == lastViewState ? sweepsSinceChange + 1 : 0;
        lastViewState = viewState;
        if (sweepsSinceChange > SweepsPerFullScan)
            return;
        var height = MathF.Tan(view.FieldOfView * MathF.PI / 360);
        sweep.AddFrustum(Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Transform(Vector3.UnitX, rotation) * height * view.Aspect, Vector3.Transform(Vector3.UnitY, rotation) * height, sweepCount);
        for (var i = 0; i < 2; i++)
        {
            var (forward, right, up) = axisViews[(sweepCount * 2 + i) % axisViews.Length];
            sweep.AddFrustum(forward, right, up, sweepCount * 2 / axisViews.Length);
        }
        sweepCount++;
        sweep.Start(view.Transform.Position);
    }

    public static void RequestMesh(Chunk chunk, Vector3Int playerChunk)
    {
        chunk.isAddedToRaycastList = false;
        if (!chunk.isSpawned || chunk.isAbortRender)
            return;
        chunk.UpdateInfoSidesToDraw(playerChunk, isSetBool: true);
        if ((!chunk.isRaycasted || chunk.isShouldRenderNewSides || chunk.lacksModels && chunk.IsNear(playerChunk)) && !WorldGeneration.HasPendingNeighbor(chunk))
        {
            chunk.isRaycasted = true;
            WorldGeneration.AddToMesherShow(chunk);
        }
    }
}
