namespace Tamberlyn.World;

/// <summary>Chooses a village's inhabitants and their spawn positions.</summary>
public sealed partial class VillageSystem
{
    const int _characterAttempts = 100;

    void GenerateCharacters(Village village, VillageData data)
    {
        var stalls = new Queue<Vector3Int>(village.structures.SelectMany(static house => house._data.stalls.Select(cell => house.Corner + Vector3Int.Up + cell)));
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
                if (!ChunkUtil.IsOutsideWorld(character.pos))
                    GetOrAddVillageChunk(character.pos).characters.Add(character);
            }
        }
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
