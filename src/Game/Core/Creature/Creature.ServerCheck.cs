using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class Creature
{
    /// <summary>Detects changes on the master and sends them: movement to the peers nearby, the rest to all.</summary>
    public sealed class ServerCheck(Creature creature)
    {
        /// <summary>Distant peers get the position this often, so that they can take over as master.</summary>
        const float HardSyncSeconds = 30;

        /// <summary>They also get it after a move this long. A mirror beyond the range of movement updates then stays beyond the draw distance.</summary>
        const float HardSyncDistance = AgentMotion.Radius - 64;

        Vector3 hardSyncPosition = creature.Position;
        (bool IsScary, PlayerEntity? Player, BotController? Bot) sentTarget;
        AgentMotion sentMotion;
        float motionTime;
        float hardSyncTime = Time.Now + Random.Shared.NextSingle() * HardSyncSeconds;

        CreatureEntity Entity => creature.creatureEntity!;

        (bool, PlayerEntity?, BotController?) Target => (creature.isScaryTarget, creature.targetPlayer, creature.targetBot);

        /// <summary>Called in every physics step.</summary>
        public void TrySendNetworkData()
        {
            if (creature.visibleState == VisibleState.Mad && creature.nearPlayer is not null)
                creature.targetPlayer = creature.nearPlayer;
            if (Entity.Runner is not { IsOnline: true })
                return;
            if (Target != sentTarget)
            {
                sentTarget = Target;
                // Its questions may still wait behind those about a crowd.
                if (creature.targetPlayer is { IsMine: false } victim)
                    Entity.SendSpawnedData(victim.GetPlayer());
                Entity.SetTargetPlayerAllLPC();
            }
            // A mount moves with its rider on every peer.
            if (creature.usedAsMount)
                return;
            var motion = AgentMotion.Capture(creature, (int)creature.visibleState);
            if (motion.IsDue(sentMotion, Time.Now - motionTime))
            {
                (sentMotion, motionTime) = (motion, Time.Now);
                Entity.SyncMotionLPC(motion);
            }
            if (Time.Now >= hardSyncTime)
                HardSync();
            else if (Vector3.Distance(creature.Position, hardSyncPosition) > HardSyncDistance)
                HardSyncPosition();
        }

        public void HardSync()
        {
            hardSyncTime = Time.Now + HardSyncSeconds;
            if (!ValidateCreature(creature))
                return;
            HardSyncPosition();
            Entity.SetInitialTimersAndStateAllLPC();
            HardSyncRotation();
        }

        public void HardSyncPosition() => creature.creatureEntity.OrNull()?.TeleportAtPointLPC(hardSyncPosition = creature.Position);

        public void HardSyncRotation() => creature.creatureEntity.OrNull()?.SetRotationAllLPC(creature.RotationY);

        /// <summary>Sends what a new mirror lacks after its spawned data.</summary>
        public void SendFullData(PlayerRef reciever)
        {
            if (Target != default)
                Entity.SetTargetPlayerAloneLPC(reciever);
            if (creature.creatureStats.isTamed)
                Entity.SetTamedStateLPC(reciever);
            if (creature.usedAsMount)
                creature.masterPlayer?.SendMountTo(reciever);
        }
    }
}
