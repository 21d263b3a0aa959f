namespace Tamberlyn.Game;

/// <summary>Digs the room at a chunk's node. (-1, -1, -1) stands for no node.</summary>
public interface ICaveCarver
{
    void Carve(Vector3Int nodePosition, Chunk chunk);
}

/// <summary>Digs a chunk's part of a tunnel between its node and a point on one of its faces.</summary>
public interface ITunnelCarver
{
    void Carve(Vector3Int nodePosition, Vector3Int tunnelPoint, Chunk chunk);
}

/// <summary>Builds a chunk's part of a construction in a cave.</summary>
public interface IStructureCarver
{
    void Carve(Chunk chunk);
}

/// <summary>A node without a room: its tunnels just meet.</summary>
public sealed class DummyCaveCarver : ICaveCarver
{
    public void Carve(Vector3Int nodePosition, Chunk chunk) { }
}
