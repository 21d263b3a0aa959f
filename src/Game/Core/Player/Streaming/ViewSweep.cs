namespace Tamberlyn.Game;

/// <summary>
/// Finds the chunks visible from a point by marching rays through the cells until they hit an opaque block. A sweep casts one ray for
/// every fifth column and row of a 101 × 101 grid over each frustum, so 25 sweeps cover the grid. Runs on a worker thread, one sweep at a time.
/// </summary>
sealed class ViewSweep : IThreadPoolWorkItem
{
    /// <summary>Enough for a diagonal ray to the edge of the view distance: it crosses √3 cells per block.</summary>
    static int MaxRaySteps => Math.Max(256, WorldConstants.RadiusDrawChunk * 28);

    const int Spacing = 5;
    const int LastGridIndex = 100;

    readonly List<Chunk> visibleChunks = [];
    readonly List<RayGrid> grids = [];
    WorldWork work = WorldWork.Current;
    Vector3 eye;

    volatile bool isRunning;

    public bool isRaycasting => isRunning;

    /// <summary>The chunks found by the last sweep. Only valid while no sweep is running.</summary>
    public List<Chunk> VisibleChunks => visibleChunks;

    /// <summary>Adds a frustum to the next sweep; <paramref name="right"/> and <paramref name="up"/> extend from the center of its image plane to the edges.</summary>
    public void AddFrustum(Vector3 forward, Vector3 right, Vector3 up, int sweepIndex) =>
        grids.Add(new RayGrid(forward - right - up, right * 2 / LastGridIndex, up * 2 / LastGridIndex, sweepIndex / Spacing % Spacing, sweepIndex % Spacing));

    public void Start(Vector3 eye)
    {
        visibleChunks.Clear();
        work = WorldWork.Current;
        this.eye = eye + new Vector3(0.5f);
        isRunning = true;
        if (TaskProxy.IsMainThreadOnly)
            Execute();
        else
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    public void Execute()
    {
        if (work.TryEnter())
        {
            try
            {
                foreach (var grid in grids)
                    Sweep(grid);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
            work.Exit();
        }
        grids.Clear();
        isRunning = false;
    }

    void Sweep(RayGrid grid)
    {
        if (WorldData.Instance is { isDoRaycastCenterOnly: true })
        {
            CastRay(grid.GetDirection(LastGridIndex / 2, LastGridIndex / 2));
            return;
        }
        for (var x = grid.FirstColumn; x <= LastGridIndex; x += Spacing)
            for (var y = grid.FirstRow; y <= LastGridIndex; y += Spacing)
                CastRay(grid.GetDirection(x, y));
    }

    void CastRay(Vector3 direction)
    {
        var (x, y, z) = ((int)MathF.Floor(eye.X), (int)MathF.Floor(eye.Y), (int)MathF.Floor(eye.Z));
        var (stepX, stepY, stepZ) = (Math.Sign(direction.X), Math.Sign(direction.Y), Math.Sign(direction.Z));
        var (deltaX, deltaY, deltaZ) = (MathF.Abs(1 / direction.X), MathF.Abs(1 / direction.Y), MathF.Abs(1 / direction.Z));
        var nextX = DistanceToFirstBoundary(eye.X, x, stepX, deltaX);
        var nextY = DistanceToFirstBoundary(eye.Y, y, stepY, deltaY);
        var nextZ = DistanceToFirstBoundary(eye.Z, z, stepZ, deltaZ);
        var kinds = BlockMeshFlags.Table;
        var (chunkX, chunkY, chunkZ) = (int.MinValue, 0, 0);
        Chunk? chunk = null;
        ushort[]? blocks = null;
        for (var steps = MaxRaySteps; steps > 0; steps--)
        {
            if (nextX <= nextY && nextX <= nextZ)
            {
                x += stepX;
                nextX += deltaX;
            }
            else if (nextY <= nextZ)
            {
                y += stepY;
                nextY += deltaY;
            }
            else
            {
                z += stepZ;
                nextZ += deltaZ;
            }
            if (x >> 4 != chunkX || y >> 4 != chunkY || z >> 4 != chunkZ)
            {
                (chunkX, chunkY, chunkZ) = (x >> 4, y >> 4, z >> 4);
                var next = ChunkProvider.SafeGet(x, y, z);
                // Stop on leaving the world. A ray that starts above it may still enter.
                if (next is null && chunk is not null)
                    return;
                chunk = next;
                // Packed chunks are too far away to be rendered.
                blocks = chunk is { IsPacked: false } ? chunk.blocks : null;
                if (chunk is not null)
                    Collect(chunk);
            }
            if (blocks is null)
                continue;
            var cell = ChunkCells.IndexOf(x, y, z);
            var kind = kinds[blocks[cell]];
            if ((kind & BlockMeshFlags.Opaque) != 0 && ((kind & BlockMeshFlags.CanBeHalf) == 0 || !CellState.IsHalf(chunk!.GetRotationWXYZFast(cell))))
                return;
        }
    }

    void Collect(Chunk chunk)
    {
        if (!chunk.isSpawned || chunk.isAddedToRaycastList)
            return;
        chunk.isAddedToRaycastList = true;
        visibleChunks.Add(chunk);
    }

    static float DistanceToFirstBoundary(float eye, int cell, int step, float delta) => step switch
    {
        > 0 => (cell + 1 - eye) * delta,
        < 0 => (eye - cell) * delta,
        _ => float.PositiveInfinity,
    };

    /// <summary>The grid of ray directions through one frustum, starting at its lower left corner.</summary>
    readonly record struct RayGrid(Vector3 Corner, Vector3 ColumnStep, Vector3 RowStep, int FirstColumn, int FirstRow)
    {
        public Vector3 GetDirection(int x, int y) => Corner + ColumnStep * x + RowStep * y;
    }
}
