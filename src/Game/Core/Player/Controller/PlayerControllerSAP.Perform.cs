namespace Tamberlyn.Game;

public sealed partial class PlayerControllerSAP
{
    /// <summary>
    /// In blocks, along each axis. Far above any normal speed; the console can set others, for which the sweep would search the whole world.
    /// </summary>
    const float MaxDisplacementPerTick = 8;

    /// <summary>One tick of movement.</summary>
    public void Perform()
    {
        if (!Enabled || !IsMineCheck() || playerStateData.IsDead || player!.Entity.IsInVehicle)
            return;
        ChangeStairMoveState();
        TryStandUp();
        ResetShape();
        if (isAutoJump && !playerStateData.isCrouched)
            TryAutoJump();
        UpdateVerticalVelocity();
        var displacement = TranslateVelocityXZ();
        if (playerMoveState == PlayerMoveState.Stair)
            Climb(ref displacement);
        displacement.Y = velocity.Y;
        if (!float.IsFinite(displacement.LengthSquared()))
        {
            DiscardMovement();
            return;
        }
        if (player.IsHoldingManualPreview)
        {
            MoveFreely(displacement);
            return;
        }
        BlockFenceJump(ref displacement);

        var position = Transform.Position;
        Sweep(displacement);
        displacement = playerBoxShape.posCenter - new Vector3(0, size.Y / 2, 0) - position;
        if (playerMoveState == PlayerMoveState.Walk && playerStateData.isCrouched)
            StopCrouchMoveFall(position, ref displacement);
        Transform.Position = position + CollideWithVehicles(position, displacement);
        if (playerStateData.isGrounded || playerMoveState == PlayerMoveState.Fly)
            velocity.Y = 0;
        // Landing ends a kick. A player who swims, flies or climbs may never land, and would accelerate without limit.
        if (playerMoveState is PlayerMoveState.Swim or PlayerMoveState.Fly or PlayerMoveState.Stair)
            kickVector = default;
        LimitBounds();
        StopBlockedAxes();
        if (playerMoveState == PlayerMoveState.Mounted)
            player.SyncMountLPC(Transform.Position);
    }

    /// <summary>A position that is not a number would stay one, and everything that depends on it would fail in every frame.</summary>
    void DiscardMovement()
    {
        if (!hasReportedMovement)
            Log.Error($"The player's movement is not a number: velocity {velocity}, kick {kickVector}, state {playerMoveState}");
        hasReportedMovement = true;
        velocity = kickVector = default;
    }

    /// <summary>Moves through blocks, but never below the surface. In building mode the player follows the surface.</summary>
    void MoveFreely(Vector3 displacement)
    {
        var center = playerBoxShape.posCenter + displacement;
        var cell = Vector3Int.CellOf(center);
        var minY = TemplatePreviewMesher.GetSunHeight(cell.X, cell.Z) is > 0 and var height ? height + 1 : playerBoxShape.posCenter.Y;
        playerStateData.isGrounded = false;
        if (center.Y <= minY || WorldEntity.Instance is { mode: WorldMode.Building })
        {
            center.Y = minY;
            Land();
        }
        if (playerStateData.isGrounded || playerMoveState == PlayerMoveState.Fly)
            velocity.Y = 0;
        (horizontalSpeed, verticalSpeed) = (new Vector2(displacement.X, displacement.Z).Length(), velocity.Y);
        Transform.Position = center - new Vector3(0, size.Y / 2, 0);
        LimitBounds();
    }

    /// <summary>Drops the velocity along each local axis on which a collision left no movement.</summary>
    void StopBlockedAxes()
    {
        // The solver also drops very small moves; stopping for those would keep a slow player from ever starting.
        if (!isHasHorizontalCollisionBefore)
            return;
        var remaining = Transform.InverseTransformDirection(calc.resultVelocity);
        if (remaining.X == 0)
            velocity.X = 0;
        if (remaining.Z == 0)
            velocity.Z = 0;
    }

    void UpdateVerticalVelocity()
    {
        velocity.Y += kickVector.Y * deltaPhys;
        kickVector.Y = 0;
        if (playerMoveState == PlayerMoveState.Stair)
            velocity.Y = Math.Clamp(velocity.Y, playerConfigData.stairMinY * deltaPhys, playerConfigData.stairMaxY * deltaPhys);
        else if (playerMoveState == PlayerMoveState.Swim && playerStateData.isSwim)
            ApplyWaterGravity();
        else if (playerMoveState != PlayerMoveState.Fly)
            velocity.Y += playerConfigData.gravity * deltaPhys * deltaPhys;
    }

    /// <summary>Water slows a fast fall and makes an idle player sink slowly.</summary>
    void ApplyWaterGravity()
    {
        var gravityStep = playerConfigData.swimGravity * deltaPhys * deltaPhys;
        var terminalVelocity = -playerConfigData.swimMaxY * deltaPhys;
        velocity.Y = velocity.Y < terminalVelocity ? MathF.Min(velocity.Y - gravityStep, terminalVelocity) : MathF.Max(velocity.Y + gravityStep, terminalVelocity);
    }

    /// <summary>Adds the kick to the velocity and returns the horizontal displacement of this tick, in world space.</summary>
    Vector3 TranslateVelocityXZ()
    {
        velocity += Transform.InverseTransformDirection(kickVector) * deltaPhys;
        var displacement = Transform.TransformDirection(velocity with { Y = 0 });
        displacement *= SpeedEffect + playerMoveState switch
        {
            PlayerMoveState.Swim => playerConfigData.swimSpeed,
            PlayerMoveState.Fly => playerConfigData.flySpeed,
            PlayerMoveState.Stair => playerConfigData.stairSpeed,
            PlayerMoveState.Mounted => GetMountedSpeed(),
            _ => playerConfigData.walkSpeed,
        };
        if (playerStateData.isAccelerated)
            displacement *= playerConfigData.accelerationSpeedRation;
        if (playerStateData.isCrouched)
            displacement /= playerConfigData.crouchSpeedRation;
        if (player!.slowedByWeb.isInWeb)
            displacement *= 1 - playerConfigData.slowedByWeb.slowStrength / 100f;
        return displacement with { Y = 0 };
    }

    float GetMountedSpeed()
    {
        if (player?.Entity.Mount?.creature.CreatureData is not { } mount)
        {
            Log.Error("PlayerEntity MoveState is Mounted but mount reference is missing");
            return playerConfigData.walkSpeed;
        }
        if (mount.mountedSpeed == 0)
            Log.Error($"{mount.Name} flagged as mount but have zero mounted speed");
        return mount.mountedSpeed;
    }

    /// <summary>Sweeps the player's box against the blocks and records the collisions.</summary>
    void Sweep(Vector3 displacement)
    {
        playerBoxShape.velocity = Vector3.Clamp(displacement, new(-MaxDisplacementPerTick), new(MaxDisplacementPerTick));
        cachedColliders.Clear();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(cachedColliders, playerBoxShape, isAddDownCheck: true, isCalcPassable: false, defaultBlock: 7);
        calc.Set(playerBoxShape, cachedColliders, PhysicSap.CalcCollision.Slide);
        calc.GetCompleteCollisionPos();
        isHasHorizontalCollisionBefore = calc.isHitLeft || calc.isHitRight || calc.isHitBack || calc.isHitForward;
        horizontalSpeed = new Vector2(calc.resultVelocity.X, calc.resultVelocity.Z).Length();
        verticalSpeed = calc.resultVelocity.Y;
        if (calc.isHitTop)
            velocity.Y = MathF.Min(velocity.Y, 0);
        if (calc.isHitDown)
            Land();
        else
            playerStateData.isGrounded = false;
    }

    void Land()
    {
        playerStateData.isGrounded = true;
        playerStateData.isJumping = false;
        kickVector = default;
    }

    /// <summary>
    /// A vehicle's flat top counts as ground, its slopes push the player away, and players slide along its sides. From below they jump through it, and
    /// swimmers pass through it, because one that stands above them would keep them in a ditch or under water.
    /// </summary>
    Vector3 CollideWithVehicles(Vector3 position, Vector3 displacement)
    {
        var length = displacement.Length();
        if (vehicleLayerMask == 0 || playerMoveState == PlayerMoveState.Swim || length < 1e-5f)
            return displacement;
        var count = Physics.CapsuleCast(position + new Vector3(0, 0.3f, 0), position + new Vector3(0, 1.3f, 0), 0.3f, displacement / length, cols, length, vehicleLayerMask);
        var push = Vector3.Zero;
        // A player who is already inside a vehicle's box, after loading or being run over, must be able to walk out.
        foreach (var hit in cols.AsSpan(0, count))
            if (hit.Distance > 0 && !IsPassable(hit))
                push += hit.Normal;
        if (push == default)
            return displacement;
        var slope = MathF.Acos(Math.Clamp(push.Y / MathF.Max(push.Length(), 1e-15f), -1, 1)) * Angles.ToDegrees;
        if (slope >= 85)
            return SlideAlongVehicle(position, displacement, push with { Y = 0 });
        // Others may have driven it below a falling player.
        velocity.Y = 0;
        player?.ResetFallDamageValue();
        if (slope >= 10)
            return push * deltaPhys;
        Land();
        return displacement with { Y = 0 };
    }

    /// <summary>A modified client can show its vehicle anywhere, and one whose owner is away could close a door or tunnel where nobody may dig around it.</summary>
    static bool IsPassable(RayHit hit) => hit.Collider.SceneObject.GetInParents<VehicleEntity>() is { } vehicle && (vehicle.Object is null || !vehicle.IsPlausible(vehicle.Transform.Position)
        || !vehicle.IsOwnerNear && (hit.Normal.Y > 0.1f || BuildRights.IsProtected(Vector3Int.CellOf(vehicle.Transform.Position))));

    Vector3 SlideAlongVehicle(Vector3 position, Vector3 displacement, Vector3 side)
    {
        var slide = displacement - side * (Vector3.Dot(displacement, side) / MathF.Max(side.LengthSquared(), 1e-6f));
        // Beside a turned vehicle, this can point into blocks that the sweep has not tested.
        return HasRoomAt(position + slide, size.Y) ? slide : new(0, displacement.Y, 0);
    }
}
