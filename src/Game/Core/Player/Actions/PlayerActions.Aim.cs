namespace Tamberlyn.Game;

/// <summary>Turns an aim ray into a <see cref="HitInfo"/>.</summary>
public sealed partial class PlayerActions
{
    const float CreativeReachFactor = 3;

    /// <summary>Lengthens the block rays in third person, where the reach is checked as a distance from the eyes instead.</summary>
    const float ThirdPersonRayFactor = 10;

    /// <summary>More than the longest creature measures from nose to tail.</summary>
    const float MaxBodyLength = 16;

    /// <summary>A ray that leaves a body through its feet meets the ground at the same distance.</summary>
    const float FootClearance = 0.25f;

    /// <summary>The <see cref="HitInfo.whichPlane"/> of top and bottom faces.</summary>
    const int HorizontalPlane = 1;

    readonly RayHit[] hitsCache = new RayHit[64];

    /// <summary>The rotation with which a block faces a player who looks along the ray. A vertical ray uses the body's direction.</summary>
    static byte GetSide(Ray ray, Transform tr)
    {
        var look = MathF.Abs(ray.Direction.X) <= 0.01f && MathF.Abs(ray.Direction.Z) <= 0.01f ? tr.Forward : ray.Direction;
        return (byte)(MathF.Abs(look.X) > MathF.Abs(look.Z) ? look.X > 0 ? 3 : 1 : look.Z > 0 ? 2 : 0);
    }

    /// <summary>What a hit with the item in hand would meet. While the player mines, that is none of their own animals.</summary>
    /// <param name="ray">A ray from the active camera.</param>
    public HitInfo GetHitInfo(Ray ray) => GetHitInfo(ray, Entity.GetReach(player.HandData), sparesOwnAnimals: Time.Now < miningEndTime);

    /// <summary>
    /// What a click that operates, talks, feeds or places would meet. Whatever is in hand, it reaches equally far, and it ends at the first body. With a
    /// block in hand, the player's own animals don't cover what is behind them.
    /// </summary>
    /// <param name="ray">A ray from the active camera.</param>
    public HitInfo GetUseInfo(Ray ray)
    {
        var info = GetHitInfo(ray, Entity.configData.useDistance, sparesOwnAnimals: false);
        // A body that the player stands in, at distance 0, covers nothing.
        if (info.isHitEntity && info.hit.Distance > 0 && !(player.HandData is BlockData && IsOwnAnimal(FindTarget(info.hit.Collider))) && !(info.isHitBlock && info.blockDistance < info.entityDistance))
            info.isHitBlock = info.isHitBlockBuilding = false;
        return info;
    }

    HitInfo GetHitInfo(Ray ray, float entityReach, bool sparesOwnAnimals)
    {
        ray = player.cameras.ToAimRay(ray);
        var info = new HitInfo { side = GetSide(ray, Entity.Transform), origin = ray.Origin, direction = ray.Direction };
        if (IsHitManualPreview(ray, out var ghost) && !IsEnemyInFront(info, Math.Min(entityReach, Vector3.Distance(ray.Origin, TemplatePreviewMesher.instance!.GetCell(ghost!)))))
        {
            info.previewBlock = ghost;
            return info;
        }
        var maxSteps = (int)GetTouchDistance(isAvailable3d: true);
        var plantAtFeet = FindPlantAtFeet();
        var block = BlockRaycast.March(ray, maxSteps, testsStartCell: true, isCatchSeaPlant: true, plantAtFeet);
        var build = BlockRaycast.March(ray, maxSteps, testsStartCell: false, isCatchSeaPlant: false, plantAtFeet);
        (info.blockDestroyPos, info.blockSideBuild) = (block.GetCell(isBuilding: false), block.Side);
        (info.blockBuildPos, info.absoluteBuildingPos, info.whichPlane) = (build.PreviousCell, block.IsHit ? block.Point : build.Point, build.Plane);
        info.isHitBlock = block.IsHit && IsWithinReach(block.Cell);
        info.isHitBlockBuilding = (build.IsHit || build.IsEdge) && IsWithinReach(build.Point);
        info.isHitUpperSide = block.Side == Face.BlockSide.Bottom || build.Plane != HorizontalPlane && build.Point.Y - MathF.Floor(build.Point.Y) < 0.5f;
        var blockDistance = Vector3.Distance(ray.Origin, block.Point);
        RaycastEntities(ref info, entityReach, block.IsHit && PlayerEntity.IsSolid(block.Cell) ? blockDistance : float.MaxValue, sparesOwnAnimals);
        if (info.isHitBlock && block.Cell.Y > 0)
            info = info.WithBlock(block.Cell);
        if (info.isHitBlock && info.isHitEntity)
            (info.blockDistance, info.entityDistance) = (blockDistance, info.hit.Distance);
        info.isHitSomething |= info.isHitEntity;
        return info;
    }

    /// <summary>The cell from which a container is filled: the liquid that the ray enters first, or for a player whose eyes are in it, the one before the hit block.</summary>
    internal Vector3Int? FindFillCell(HitInfo hit)
    {
        var ray = new Ray(hit.origin, hit.direction);
        var surface = BlockRaycast.March(ray, (int)GetTouchDistance(isAvailable3d: true), testsStartCell: true, isCatchSeaPlant: false, isCatchLiquid: true, passesPlants: true);
        if (surface.IsHit && surface.Cell != Vector3Int.CellOf(ray.Origin) && IsWithinReach(surface.Point) && BlockDataBase.Get(BlockProvider.Get(surface.Cell)) is { type: BlockType.Liquid })
            return surface.Cell;
        return hit.isHitBlockBuilding ? hit.blockBuildPos : null;
    }

    /// <summary>The block that a seed is sown on: the one behind any plants, so that a bed can be sown row after row from one place.</summary>
    internal Vector3Int? FindSoil(HitInfo hit)
    {
        var soil = BlockRaycast.March(new Ray(hit.origin, hit.direction), (int)GetTouchDistance(isAvailable3d: true), testsStartCell: true, isCatchSeaPlant: true, passesPlants: true);
        return soil.IsHit && IsWithinReach(soil.Cell) ? soil.Cell : null;
    }

    /// <summary>The reach for blocks. The raycasts count it in cells passed.</summary>
    public float GetTouchDistance(bool isAvailable3d) => InGameBuilder.Instance is { IsBuilding: true } builder ? builder.touchDistance
        : Entity.configData.touchDistance * (isAvailable3d && player.viewState != PlayerViewState.First ? ThirdPersonRayFactor : Entity.IsCreativePlay ? CreativeReachFactor : 1);

    bool IsWithinReach(Vector3 point) => !player.is3DCameraActive || Vector3.Distance(player.camera!.Transform.Position, point) <= GetTouchDistance(isAvailable3d: false);

    /// <summary>The plant that the player stands in would otherwise catch every downward ray.</summary>
    Vector3Int? FindPlantAtFeet() => Vector3Int.CellOf(Entity.Transform.Position + Vector3.UnitY / 2) is var cell && IsPlant(cell) ? cell : null;

    static bool IsPlant(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { shape: BlockShape.Plant, passability: BlockPassability.Passable };

    /// <summary>Whether the hit would meet something that the player may have to fight. It doesn't wait until a building is finished.</summary>
    bool IsEnemyInFront(HitInfo info, float reach)
    {
        RaycastEntities(ref info, reach, reach, sparesOwnAnimals: true);
        return info.isHitEntity && MayCover(FindTarget(info.hit.Collider)!);
    }

    /// <summary>Finds the nearest entity or vehicle. Drops and projectiles don't stop the ray.</summary>
    void RaycastEntities(ref HitInfo info, float reach, float blockDistance, bool sparesOwnAnimals)
    {
        var count = Physics.RaycastAll(info.origin, info.direction, hitsCache, Math.Min(reach, blockDistance));
        foreach (var hit in hitsCache.AsSpan(0, count))
        {
            if (FindTarget(hit.Collider) is not { } target || sparesOwnAnimals && IsOwnAnimal(target) || info.isHitBlock && !MayCover(target) && target is PlayerEntity { IsAroundCamera: true })
                continue;
            (info.hit, info.isHitVehicle, info.isHitEntity) = (hit, target is VehicleEntity, target is not VehicleEntity);
            info.vehicleCollider = info.isHitVehicle ? hit.Collider : null;
            blockDistance = hit.Distance;
            break;
        }
        if (FindBodyAround(info.origin, info.direction, blockDistance, info.isHitBlock) is not { } body)
            return;
        (info.hit, info.isHitVehicle, info.isHitEntity) = (new RayHit(body, info.origin, -info.direction, 0), false, true);
        info.vehicleCollider = null;
    }

    /// <summary>
    /// The collider of an entity that the player has walked into, if the ray leaves it before it meets anything else. No ray hits a collider
    /// from inside.
    /// </summary>
    /// <param name="otherDistance">The distance of what else the ray hits, apart from plants.</param>
    /// <param name="isHitBlock">The ray also hits a block, which may be a plant.</param>
    Collider? FindBodyAround(Vector3 eyes, Vector3 direction, float otherDistance, bool isHitBlock)
    {
        var around = overlapCache.AsSpan(0, Physics.OverlapSphere(eyes, 0, overlapCache));
        foreach (var collider in around)
            if (FindTarget(collider) is { } target and not VehicleEntity && (MayCover(target) ? otherDistance == float.MaxValue || FindExit(collider) < otherDistance + FootClearance : otherDistance == float.MaxValue && !isHitBlock))
                return collider;
        return null;

        float FindExit(Collider collider)
        {
            var count = Physics.RaycastAll(eyes + direction * MaxBodyLength, -direction, hitsCache, MaxBodyLength);
            foreach (var hit in hitsCache.AsSpan(0, count))
                if (hit.Collider == collider)
                    return MaxBodyLength - hit.Distance;
            return MaxBodyLength;
        }
    }

    bool IsOwnAnimal(Component? target) => target is CreatureEntity { creature: var creature } && creature.IsOwnedBy(Entity);

    /// <summary>Friends, villagers and one's own creatures often stand in the player's way, and are not hit instead of a block behind them.</summary>
    bool MayCover(Component target) => target switch
    {
        PlayerEntity => WorldEntity.Instance is { mode: WorldMode.Battle },
        CreatureEntity => !IsOwnAnimal(target),
        CharacterEntity { character: var villager } => villager.IsDangerous(),
        _ => true,
    };

    /// <summary>The entity or vehicle that owns the collider. Null for anything else, and for this player, its mount and the dead.</summary>
    Component? FindTarget(Collider collider)
    {
        for (var node = collider.Transform; node is not null; node = node.Parent)
        {
            var owner = node.SceneObject;
            if (owner.Get<PlayerEntity>() is { } player)
                return player == Entity || player.isNetDied ? null : player;
            if (owner.Get<CreatureEntity>() is { } creature)
                return creature == Entity.Mount || creature.creature is not { isDead: false } ? null : creature;
            if ((owner.Get<CharacterEntity>() ?? (Component?)owner.Get<VehicleEntity>() ?? owner.Get<BotController>()) is { } other)
                return other;
        }
        return null;
    }
}
