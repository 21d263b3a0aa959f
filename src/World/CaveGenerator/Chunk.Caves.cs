namespace Tamberlyn.World;

/// <summary>
/// The chunk's part of the cave network: a node, optionally with a room, and tunnels to points on three of its faces. The tunnels through the
/// other three faces belong to the adjacent chunks. (-1, -1, -1) means no node or no tunnel.
/// </summary>
public sealed partial class Chunk
{
    /// <summary>Random seed of the chunk's caves and of the creatures that spawn in them.</summary>
    public int caveSeed;
    SeededRandom caveRandom = null!;

    public Vector3Int nodePosition = CaveCells.None;
    public ICaveCarver? caveCarver;

    // Tunnels owned by this chunk.
    public Vector3Int topTunnelPoint = CaveCells.None;
    public Vector3Int rightTunnelPoint = CaveCells.None;
    public Vector3Int frontTunnelPoint = CaveCells.None;
    public ITunnelCarver? topCarver;
    public ITunnelCarver? rightCarver;
    public ITunnelCarver? frontCarver;
    public List<IStructureCarver>? structureCarvers;

    /// <summary>Set once the fields above are final.</summary>
    public volatile bool ownCarversGenerated;

    /// <summary>Whether the cave noise has a cave at a world position. Always true outside the world.</summary>
    public static bool IsCave(int x, int y, int z, float treshold) =>
        ChunkUtil.IsOutsideWorld(new Vector3Int(x, y, z)) || PerlinNoise.FbmCave(x, y, z) <= treshold;

    /// <summary>Plans the chunk's caves once; neighbors call it too. If planning throws, the chunk gets no caves but still counts as planned.</summary>
    public void GenerateOwnCarvers()
    {
        if (ownCarversGenerated)
            return;
        lock (this)
        {
            if (ownCarversGenerated)
                return;
            try
            {
                PlanCaves(CaveCells.Data);
            }
            catch (Exception error)
            {
                CrashReportLogger.SendException("CaveGeneration", error);
                nodePosition = topTunnelPoint = rightTunnelPoint = frontTunnelPoint = CaveCells.None;
                (caveCarver, topCarver, rightCarver, frontCarver, structureCarvers) = (null, null, null, null, null);
            }
            ownCarversGenerated = true;
        }
    }

    /// <summary>Carves the chunk's caves. Order matters: later carvers overwrite earlier ones.</summary>
    public void Carve()
    {
        topCarver?.Carve(nodePosition, topTunnelPoint, this);
        rightCarver?.Carve(nodePosition, rightTunnelPoint, this);
        frontCarver?.Carve(nodePosition, frontTunnelPoint, this);
        CarveNeighborTunnel(neighbors[2], static below => (below.topCarver, below.topTunnelPoint));
        CarveNeighborTunnel(neighbors[0], static left => (left.rightCarver, left.rightTunnelPoint));
        CarveNeighborTunnel(neighbors[4], static back => (back.frontCarver, back.frontTunnelPoint));
        caveCarver?.Carve(nodePosition, this);
        if (nodePosition != CaveCells.None)
            WorldHost.Inhabitants.AddCaveCreature(this, position + nodePosition);
    }

    /// <summary>Carves this chunk's half of a tunnel owned by a neighbor, up to the same point on the shared face.</summary>
    void CarveNeighborTunnel(Chunk? neighbor, Func<Chunk, (ITunnelCarver?, Vector3Int)> getTunnel)
    {
        if (neighbor is null)
            return;
        neighbor.GenerateOwnCarvers();
        if (getTunnel(neighbor) is ({ } carver, var point))
            carver.Carve(nodePosition, neighbor.position + point - position, this);
    }

    void PlanCaves(CaveData data)
    {
        caveSeed = unchecked((GenerationSettings.Current?.seed ?? 0)
            + position.X * WorldConstants.WorldBlockSizeX + position.Y * WorldConstants.WorldBlockSizeY + position.Z * WorldConstants.WorldBlockSizeZ);
        caveRandom = new SeededRandom(caveSeed);
        var margin = Round(data.nodePlacementDampening * 7);
        var (x, y, z) = (caveRandom.Next(margin, 15 - margin), caveRandom.Next(margin, 15 - margin), caveRandom.Next(margin, 15 - margin));
        if (IsCaveAt(new Vector3Int(x, y, z), data.nodeTreshold))
        {
            nodePosition = new Vector3Int(x, y, z);
            caveCarver = CreateRoomCarver(data);
        }
        var (topX, topZ) = RollFacePoint(data);
        var top = new Vector3Int(topX, 15, topZ);
        var hasTop = IsCaveAt(top, data.verticalTunnelTreshold);
        var (rightY, rightZ) = RollFacePoint(data);
        var right = new Vector3Int(15, rightY, rightZ);
        var hasRight = IsCaveAt(right, data.horyzontalTunnelTreshold);
        var (frontX, frontY) = RollFacePoint(data);
        var front = new Vector3Int(frontX, frontY, 15);
        var hasFront = IsCaveAt(front, data.horyzontalTunnelTreshold);
        topCarver = hasTop ? SelectCarver(caveSeed) : null;
        rightCarver = hasRight ? SelectCarver(caveSeed) : null;
        frontCarver = hasFront ? SelectCarver(caveSeed) : null;
        topTunnelPoint = topCarver is null ? CaveCells.None : top;
        rightTunnelPoint = rightCarver is null ? CaveCells.None : right;
        frontTunnelPoint = frontCarver is null ? CaveCells.None : front;
        GenerateStructureCarvers(data);
    }

    ICaveCarver CreateRoomCarver(CaveData data)
    {
        var chance = caveRandom.Next(0, 100);
        if (data.caveProbability * 100 <= chance)
            return new DummyCaveCarver();
        var radius = caveRandom.Next(data.minCaveRadius, data.maxCaveRadius);
        var height = caveRandom.Next(data.minCaveHeight, data.maxCaveHeight);
        return height > 4
            ? new TruncatedRoundCaveCarver(radius, height - 2, 2, caveSeed)
            : new TruncatedRoundCaveCarver(radius, height, 0, caveSeed);
    }

    /// <summary>A random point on a chunk face, biased towards the node.</summary>
    (int, int) RollFacePoint(CaveData data)
    {
        var (a, b) = (caveRandom.Next(0, 15), caveRandom.Next(0, 15));
        return nodePosition == CaveCells.None ? (a, b) : (BiasTowardsNode(a), BiasTowardsNode(b));

        int BiasTowardsNode(int value) => value + Round(data.tunnelPointsDampening * (nodePosition.X - value));
    }

    bool IsCaveAt(Vector3Int cell, float treshold) => IsCave(position.X + cell.X, position.Y + cell.Y, position.Z + cell.Z, treshold);

    static int Round(float value) => (int)MathF.Round(value);
}
