namespace Tamberlyn.World;

/// <summary>Carves the room at a chunk's cave node. (-1, -1, -1) means no node.</summary>
public interface ICaveCarver
{
    void Carve(Vector3Int nodePosition, Chunk chunk);
}

/// <summary>Carves a chunk's part of a tunnel between its node and a point on one of its faces.</summary>
public interface ITunnelCarver
{
    void Carve(Vector3Int nodePosition, Vector3Int tunnelPoint, Chunk chunk);
}

/// <summary>Builds a chunk's part of a cave structure.</summary>
public interface IStructureCarver
{
    void Carve(Chunk chunk);
}

/// <summary>Carves no room: the node is only a tunnel junction.</summary>
public sealed class DummyCaveCarver : ICaveCarver
{
    public void Carve(Vector3Int nodePosition, Chunk chunk) { }
}
