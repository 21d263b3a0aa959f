namespace Tamberlyn.Game;

/// <summary>
/// Finds out which chunks can be seen from a point: rays walk through the cells until an opaque block stops them. A sweep casts one ray
/// in every fifth column and row of a 101 × 101 grid over the picture; 25 sweeps cover it. Runs on a worker, one at a time.
/// </summary>
sealed class ViewSweep : IThreadPoolWorkItem
{
    const int MostSteps = 256;
    const int Spacing = 5;
    const int Last = 100;

    readonly List<Chunk> found = [];
    WorldWork work = WorldWork.Current;
    Vector3 eye;
    Vector3 corner;
    Vector3 across;
    Vector3 up;
    int firstColumn;
    int firstRow;

    volatile bool isRunning;

    public bool IsRunning => isRunning;

    /// <summary>What the last sweep saw; valid while none runs.</summary>
    public List<Chunk> Found => found;

    /// <summary>Looks along <paramref name="forward"/>; the other two reach from the middle of the picture to its edges.</summary>
    public void Start(Vector3 eye, Vector3 forward, Vector3 right, Vector3 up, int round)
    {
        found.Clear();
        work = WorldWork.Current;
        this.eye = eye + new Vector3(0.5f);
        corner = forward - right - up;
        across = right * 2 / Last;
        this.up = up * 2 / Last;
        (firstColumn, firstRow) = (round / Spacing % Spacing, round % Spacing);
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
                Sweep();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
            work.Leave();
        }
        isRunning = false;
    }

    void Sweep()
    {
        if (WorldData.Instance is { isDoRaycastCenterOnly: true })
        {
            Walk(corner + across * (Last / 2) + up * (Last / 2));
            return;
        }
        for (var x = firstColumn; x <= Last; x += Spacing)
            for (var y = firstRow; y <= Last; y += Spacing)
                Walk(corner + across * x + up * y);
    }

    void Walk(Vector3 direction)
    {
        var (x, y, z) = ((int)MathF.Floor(eye.X), (int)MathF.Floor(eye.Y), (int)MathF.Floor(eye.Z));
        var (stepX, stepY, stepZ) = (Math.Sign(direction.X), Math.Sign(direction.Y), Math.Sign(direction.Z));
        var (deltaX, deltaY, deltaZ) = (MathF.Abs(1 / direction.X), MathF.Abs(1 / direction.Y), MathF.Abs(1 / direction.Z));
        var nextX = GetFirst(eye.X, x, stepX, deltaX);
        var nextY = GetFirst(eye.Y, y, stepY, deltaY);
        var nextZ = GetFirst(eye.Z, z, stepZ, deltaZ);
        var chunkId = -1;
        Chunk? chunk = null;
        for (var steps = 0; steps < MostSteps; steps++)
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
            if (ChunkUtil.IsOutsideWorld(new Vector3Int(x, y, z)))
            {
                // From above the world a ray still comes in.
                if (chunk is not null)
                    return;
                continue;
            }
            if (ChunkUtil.GetChunkIdByWorldPosition(x, y, z) is var id && id != chunkId)
            {
                chunkId = id;
                chunk = ChunkProvider.GetById(id)!;
                Collect(chunk);
            }
            if (chunk!.blocks is { } blocks && IsOpaque(blocks[(x & 15) << 8 | (y & 15) << 4 | z & 15]))
                return;
        }
    }

    void Collect(Chunk chunk)
    {
        if (!chunk.isSpawned || chunk.isAddedToRaycastList)
            return;
        chunk.isAddedToRaycastList = true;
        found.Add(chunk);
    }

    static bool IsOpaque(ushort id) =>
        BlockDataBase.Get(id) is { transparency: BlockTransparency.NotTransparent, collider: BlockCollider.Block };

    static float GetFirst(float eye, int cell, int step, float delta) => step switch
    {
        > 0 => (cell + 1 - eye) * delta,
        < 0 => (eye - cell) * delta,
        _ => float.PositiveInfinity,
    };
}
