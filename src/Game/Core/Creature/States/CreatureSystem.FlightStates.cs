using static Tamberlyn.Game.Creature;

namespace Tamberlyn.Game;

/// <summary>
/// Flying and swimming. These states steer by a direction, which they derive from where the model faces: adding some of its right
/// vector in every update makes a steady turn.
/// </summary>
public sealed partial class CreatureSystem
{
    // Seconds of travel that are checked for obstacles.
    const float BirdLookAheadSeconds = 3, FishLookAheadSeconds = 5;

    /// <param name="seconds">How long the state lasts, if it ends by time.</param>
    abstract class DirectedState(VisibleState number, string name, float seconds) : CreatureState(number, name, MoodType.Normal, isAccelerated: true)
    {
        internal override void Begin(Creature creature)
        {
            base.Begin(creature);
            (creature.isMoveByDirection, creature.idleTime) = (true, Time.Now + seconds);
            TakeOff(creature);
        }

        /// <summary>Steers as the master does, but leaves the change of state to it.</summary>
        internal override void Predict(Creature creature) => Steer(creature, creature.creatureEntity!.View);

        protected override CreatureState? Update(Creature creature) =>
            creature.WasJustHit ? damagedState : creature.isTamed ? tamedState : Steer(creature, creature.creatureEntity!.View);

        /// <summary>Sets the direction. Returns the state to hand over to, or null to stay.</summary>
        protected abstract CreatureState? Steer(Creature creature, AgentView view);

        protected static Vector3 Turn(AgentView view, float sharpness, float verticalSpeed) => Vector3.Normalize(view.Forward + view.Right * sharpness) with { Y = verticalSpeed };

        protected static float GetLookAhead(Creature creature) => creature.FlySpeed * BirdLookAheadSeconds;

        /// <summary>The vertical speed that keeps a bird at its preferred height.</summary>
        protected static float GetClimbSpeed(Creature creature) =>
            creature.GetCurrentHeight() - creature.PrefferableHeight is var excess && excess < 0 ? creature.FlySpeed : excess > 2 ? -creature.FlySpeed : 0;

        protected static bool IsWaterBelow(Creature creature, float maxDistance) => creature.GetSurfaceBlock((int)MathF.Round(maxDistance)) == BlockDataBase.WaterID;
    }

    sealed class AscentState() : DirectedState(VisibleState.Ascending, "AscentState", seconds: 4)
    {
        protected override CreatureState? Steer(Creature creature, AgentView view)
        {
            var isInAir = creature.IsInAir;
            creature.flightDirection = isInAir ? Turn(view, 0.5f, creature.FlySpeed) : Vector3.UnitY * creature.FlySpeed;
            if (isInAir && creature.GetCurrentHeight() > creature.PrefferableHeight * 0.25f)
                return circlingState;
            // The time limit is for a bird under an overhang that the ray misses.
            return creature.WayRaycast(creature.flightDirection, GetLookAhead(creature) * (isInAir ? 1 : 0.25f)) || creature.idleTime < Time.Now ? flightState : null;
        }
    }

    sealed class CirclingState() : DirectedState(VisibleState.Circling, "CirclingState", seconds: 12)
    {
        protected override CreatureState? Steer(Creature creature, AgentView view)
        {
            if (!creature.IsInAir)
                return idleState;
            creature.flightDirection = Turn(view, 0.3f, GetClimbSpeed(creature));
            return creature.WayRaycast(creature.flightDirection, 1) ? flightState : creature.idleTime < Time.Now ? descentState : null;
        }
    }

    /// <summary>Flies straight, turning away from obstacles, until there is land below.</summary>
    sealed class FlightState() : DirectedState(VisibleState.Flying, "FlyingState", seconds: 4)
    {
        protected override CreatureState? Steer(Creature creature, AgentView view)
        {
            if (!creature.IsInAir)
                return idleState;
            creature.flightDirection = Turn(view, creature.WayRaycast(view.Forward, GetLookAhead(creature)) ? 1 : 0, GetClimbSpeed(creature));
            return creature.idleTime >= Time.Now ? null : IsWaterBelow(creature, creature.GetCurrentHeight()) ? this : descentState;
        }
    }

    /// <summary>Spirals down until the ground is near; the idle state glides the rest.</summary>
    sealed class DescentState() : DirectedState(VisibleState.Descending, "DescentState", seconds: 0)
    {
        protected override CreatureState? Steer(Creature creature, AgentView view)
        {
            if (!creature.IsInAir || creature.isGrounded)
                return idleState;
            creature.flightDirection = Turn(view, 0.5f, -creature.FlySpeed);
            var lowHeight = creature.PrefferableHeight * 0.5f;
            if (creature.GetCurrentHeight() < lowHeight && IsWaterBelow(creature, lowHeight))
                return flightState;
            if (!creature.WayRaycast(creature.flightDirection, creature.FlySpeed))
                return null;
            return IsWaterBelow(creature, creature.GetCurrentHeight()) ? flightState : idleState;
        }
    }

    sealed class SwimingState() : DirectedState(VisibleState.Swiming, "SwimingState", seconds: 4)
    {
        protected override CreatureState? Update(Creature creature)
        {
            LookForEnemy(creature);
            if (creature.madTime > 0 && HasHealth && !creature.WasJustHit)
            {
                if (creature.nearPlayer.OrNull() is not ({ IsInvincible: true } or { stateData.isUnderwater: false }))
                    return madState;
                creature.madTime = 0;
            }
            return base.Update(creature);
        }

        protected override CreatureState? Steer(Creature creature, AgentView view)
        {
            creature.UpdateSwimState();
            if (creature.IsInWater)
            {
                var excess = creature.GetCurrentDepth() - creature.CreatureData.prefferableDepth;
                var isBlocked = creature.WayRaycast(view.Forward, creature.SwimSpeed * FishLookAheadSeconds);
                creature.swimDirection = Turn(view, isBlocked ? 1 : 0, MathF.Abs(excess) > 1 ? MathF.Sign(excess) * creature.SwimSpeed : 0);
            }
            else if (!creature.IsAboveWater)
                return idleState;
            GetOutOfCollisionOtherCreatures(creature);
            return creature.idleTime < Time.Now ? idleState : null;
        }
    }
}
