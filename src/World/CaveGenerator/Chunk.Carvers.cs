/*
 * Turns the cave settings into carver objects while PlanCaves runs; nothing is written to blocks
 * here. SelectCarver picks a tunnel type by weight and GenerateTunnelCarver rolls its shape, while
 * GenerateStructureCarvers picks a structure and PlaceCaveStructure anchors it. The shapes and
 * structures draw from the shared caveRandom, so changing the number or order of draws changes the
 * caves that a seed gives. Structures must come after the node and room, because their
 * requirements and anchors read both.
 */
namespace Tamberlyn.World;

/// <summary>Selects the chunk's tunnel carvers and cave structures.</summary>
public sealed partial class Chunk
{
    /// <summary>All tunnels of a chunk have the same type, because the type is picked from the same seed each time.</summary>
    public ITunnelCarver? SelectCarver(int caveSeed)
    {
        var weights = CaveCells.Data.tunnelWeights;
        // Rolls in hundredths of a weight. With weights 1 and 3, a roll of 0.5 selects the first
        // entry and a roll of 2 the second.
        var roll = (float)new SeededRandom(caveSeed).Next(0, Round((float)weights.Sum(static entry => (double)entry.weight) * 100)) / 100;
        var sum = 0f;
        foreach (var entry in weights)
        {
            sum += entry.weight;
            if (roll <= sum)
                return GenerateTunnelCarver(entry.name);
        }
        // PlanCaves treats null as no tunnel and resets the matching face point to None.
        return null;
    }

    public ITunnelCarver? GenerateTunnelCarver(string name)
    {
        var data = CaveCells.Data;
        var curvature = data.tunnelsCurvature;
        switch (name)
        {
            case "Straight":
                return new StraightTunnelCarver(RollRadius(), caveSeed);
            case "Rounded":
                return new RoundedTunnelCarver(RollRadius(), caveRandom.Next(-curvature, curvature) * 0.05f, caveSeed);
            case "Harmonic":
                var (radius, offset) = (RollRadius(), caveRandom.Next(-curvature, curvature) * 0.05f);
                // The integer division gives the number of half waves: a draw of 7 gives 2, one
                // full wave, and a draw below 3 gives 0, a straight tunnel. A whole number brings
                // the offset back to zero at both ends.
                return new HarmonicTunnelCarver(radius, caveRandom.Next(0, curvature) / 3, offset, caveSeed);
            case "Noised":
                return new NoiseTunnelCarver(RollRadius(), caveRandom.Next(0, curvature), caveSeed);
            default:
                return null;
        }

        int RollRadius() => caveRandom.Next(data.minTunnelRadius, data.maxTunnelRadius);
    }

    void GenerateStructureCarvers(CaveData data)
    {
        if (position.Y > data.caveConstructionsMaxY || position.Y < data.caveConstructionsMinY || data.caveConstructions.Count == 0
            || !ProbabilityUtil.GetDensityProbability(data.constructionsDensity, caveRandom))
            return;
        var structure = ProbabilityUtil.GetObjectProbability(data.caveConstructions, caveRandom).ForVersion(GenerationSettings.Current!.version);
        // Null when there is no node or when the node has only a DummyCaveCarver.
        var room = caveCarver as TruncatedRoundCaveCarver;
        var meetsRequirement = structure.caveRequirment switch
        {
            StructureData.CaveRequirment.NONE => true,
            StructureData.CaveRequirment.RequireNode => nodePosition != CaveCells.None,
            _ => room is not null,
        };
        // A structure whose requirement fails is dropped without another pick. The check also
        // guarantees PlaceCaveStructure a room in the two cases that dereference it.
        if (meetsRequirement)
            (structureCarvers ??= []).Add(PlaceCaveStructure(structure, room));
    }

    GenericStructureCarver PlaceCaveStructure(StructureData structure, TruncatedRoundCaveCarver? room)
    {
        switch (structure.caveRequirment)
        {
            case StructureData.CaveRequirment.ConnectedToCave:
                var side = caveRandom.Next(0, 3);
                var direction = side switch { 0 => Vector3Int.Forward, 1 => Vector3Int.Right, _ => Vector3Int.Back };
                var (size, pivot) = side == 1 ? (structure.sizeX, structure.pivotX) : (structure.sizeZ, structure.pivotZ);
                // Size 10, radius 8 and pivot 3 move the anchor 10 + 4 - 3 = 11 cells sideways.
                // ToWorldPosition subtracts pivotY again, so the structure's layer 0 lands on the
                // room's lowest row.
                var offset = direction * (size + room!.Radius / 2 - pivot) + Vector3Int.Down * (room.Depth - structure.pivotY);
                return new GenericStructureCarver(structure, side, position + nodePosition + offset);
            case StructureData.CaveRequirment.InCaveCenter:
                var rotation = caveRandom.Next(0, 3);
                return new GenericStructureCarver(structure, rotation, position + new Vector3Int(8, nodePosition.Y + structure.pivotY - room!.Depth, 8));
            default:
                var localPosition = new Vector3Int(caveRandom.Next(0, 15), caveRandom.Next(0, 15), caveRandom.Next(0, 15));
                return new GenericStructureCarver(structure, caveRandom.Next(0, 3), position + localPosition);
        }
    }
}
