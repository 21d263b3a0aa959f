namespace Tamberlyn.World;

/// <summary>Chooses a village's inhabitants and their spawn positions.</summary>
public sealed partial class VillageSystem
{
    const int _characterAttempts = 100;

    void GenerateCharacters(Village village, VillageData data)
    {
        var stalls = new Queue<Vector3Int>(village.structures.SelectMany(static house => house._data.stalls.Select(cell => house.Corner + Vector3Int.Up + cell)));
        var openCells = new Queue<Vector3Int>(village.Square is { } square ? FindOpenCells(square) : []);
        foreach (var kind in data.characters)
        {
            var count = kind.minMax.X + random.Next(kind.minMax.Y - kind.minMax.X + 1);
            for (; count > 0; count--)
            {
                var character = new VillageCharacter(kind.character!);
                if (!TryAddCharacter(character, village))
                    continue;
                // After the random position, so that the stalls do not change the rest of the plan.
                if (character.data.IsStanding && stalls.TryDequeue(out var stall))
                    (character.pos, character.rotationY) = (stall, 180);
                else if (!character.data.IsHostile && openCells.TryDequeue(out var cell))
                    character.pos = cell;
                if (!ChunkUtil.IsOutsideWorld(character.pos))
                    GetOrAddVillageChunk(character.pos).characters.Add(character);
            }
        }
    }

    /// <summary>The floor of a square where nothing stands, in random order.</summary>
    Vector3Int[] FindOpenCells(VillageStructure square)
    {
        var (data, cells) = (square._data, new List<Vector3Int>());
        for (var x = 0; x < data.sizeX; x++)
            for (var z = 0; z < data.sizeZ; z++)
                if (data.pivotY > 0 && BlockUtil.IsNotAir(data.dataV2[data.IndexOf(x, data.pivotY - 1, z)]) && BlockUtil.IsAir(data.dataV2[data.IndexOf(x, data.pivotY, z)]))
                    cells.Add(square.Corner + new Vector3Int(x, 1, z));
        var order = new Random(seed);
        return [.. cells.OrderBy(_ => order.Next())];
    }

    public bool TryAddCharacter(VillageCharacter character, Village village)
    {
        var attempts = villageData!.dontSpawnCharactersInWater ? _characterAttempts : 1;
        for (; attempts > 0; attempts--)
        {
            var point = village.occupiedTerritory.GetRandomInside(random);
            character.pos = point.ToV3Int();
            if (villageData.dontSpawnCharactersInWater && !IsValidSpawnPosition(character, village))
                continue;
            // In the chunk where it will stand: that chunk is marked as populated, and may be the only one that is generated.
            character.pos = character.pos with { Y = GetSurface(character.pos.X, character.pos.Z) + 1 };
            village.characters.Add(character);
            return true;
        }
        return false;
    }

    /// <summary>Whether the villager's position is on dry ground and outside the houses.</summary>
    bool IsValidSpawnPosition(VillageCharacter character, Village village)
    {
        var (x, z) = (character.pos.X, character.pos.Z);
        var height = GetSurface(x, z);
        if (height < waterLevel + villageData!.noSmoothWaterLevel)
            return false;
        var bounds = new BoxShapeStruct();
        bounds.Set(new Vector3(x, height + 1, z), character.data.HalfExtents * 2);
        return !village.structures.Exists(house => house.occupiedTerritory.IsIntersects(bounds));
    }
}
