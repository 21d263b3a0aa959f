/*
 * Runs one cast of the fishing rod for the local player. CastLine checks the target, spawns the
 * bobber and starts AnimateFishing, which tests the conditions again each frame and shows the
 * progress. When the time is up it calls BreakLine to clean up and then AddFish with the result of
 * RollFish; a cast that is cut short calls BreakLine alone and yields nothing. bobberPosition and
 * waitRoutine belong to the current cast.
 */
using System.Collections;
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    public readonly FishingInteraction fishingInteraction = new();

    void ShowToolTip(string text) => playerInterface.ShowToolTip(text);

    /// <summary>Casting the line, waiting, and the catch. Only the local player casts; the other peers see the bobber.</summary>
    public sealed partial class FishingInteraction
    {
        const float ThirdPersonExtraRange = 5.5f;
        const int CatchPercent = 51;

        static readonly Vector3Int[] _directionFacesDownFirst = [new(0, -1, 0), new(-1, 0, 0), new(1, 0, 0), new(0, 0, -1), new(0, 0, 1), new(0, 1, 0)];

        LocalPlayer player = null!;
        Vector3 bobberPosition;
        Routine? waitRoutine;

        FishingConfig Config => player.Entity.configData.fishing;

        static LocalizationData Texts => LocalizationManager.GetLocalizeData();

        public bool IsFishing { get; private set; }

        /// <summary>
        /// With a maxRange of 4 the reach is 4 blocks in first person and 9.5 in the other views.
        /// It is computed on each read, so changing the view during a cast changes the limit.
        /// </summary>
        public float TotalRange => Config.maxRange + (player.viewState == PlayerViewState.First ? 0 : ThirdPersonExtraRange);

        public void SetEntity(LocalPlayer player) => (this.player, IsFishing) = (player, false);

        /// <summary>
        /// Each failed check shows its own tip and leaves the state alone. The target may be a
        /// solid block, which is why the water test follows the range test.
        /// </summary>
        public void CastLine(Ray ray)
        {
            if (player.Entity.stateData.isUnderwater)
                player.ShowToolTip(Texts.noFishingUnderwater);
            else if (FindTarget(ray) is not { } cell)
                player.ShowToolTip(Texts.fishingTooFar);
            else if (BlockProvider.Get(cell) != BlockDataBase.WaterID)
                player.ShowToolTip(Texts.fishOnlyInWater);
            else
            {
                (IsFishing, bobberPosition) = (true, cell);
                SpawnBobber(bobberPosition);
                PlaySound("fishing_cast");
                waitRoutine = player.Entity.StartRoutine(AnimateFishing());
            }
        }

        /// <summary>
        /// Ends a cast without deciding on a catch, so it serves both the finished and the aborted
        /// wait.
        /// </summary>
        public void BreakLine()
        {
            player.Entity.animator.Play(ModelAnimation.Idle);
            IsFishing = false;
            NetworkManager.RPC_ServerDeSpawnBobber(player.Entity.Runner);
            player.Entity.StopRoutine(waitRoutine);
            player.Actions.HideInteractionProgress();
        }

        /// <summary>
        /// Measured from the player's position to the water cell, whereas FindTarget measures from
        /// the origin of the ray.
        /// </summary>
        public bool CheckRange() => TotalRange >= Vector3.Distance(player.Entity.Transform.Position, bobberPosition);

        /// <summary>
        /// Next(100) gives 0 to 99, so 0 to 50 catch a fish, 51 cases in 100. The result is also
        /// null if the item database or its fish is missing.
        /// </summary>
        public static ItemFoodData? RollFish() => Random.Shared.Next(100) < CatchPercent ? ItemDataBase.Instance?.fishRaw as ItemFoodData : null;

        public void AddFish(ItemFoodData? fish)
        {
            if (fish is null)
            {
                player.ShowToolTip(Texts.noFishCaught);
                return;
            }
            var slot = SlotProvider.Create(fish, 1);
            // Asked before the slot is added, because adding it could use up the very room that
            // the tip reports on.
            player.ShowToolTip(player.IsCanAddItem(slot) ? Texts.fishCaught : Texts.inventoryFull);
            player.QuickBar.AddWith(player.Inventory, slot);
            PlaySound("fishing_bite");
        }

        /// <summary>The cell that the line would meet: water, or a block that is in the way. Null if it is too short.</summary>
        Vector3Int? FindTarget(Ray ray)
        {
            // A diagonal ray passes up to three cells per block.
            var target = BlockRaycast.March(ray, (int)(TotalRange * 3), testsStartCell: false, isCatchSeaPlant: false, isCatchLiquid: true, passesPlants: true);
            // March is limited by a count of cells, not by length. With a range of 4 it may visit
            // 12 cells, so a straight ray could hit water 10 blocks away; the distance test
            // rejects that.
            return target.IsHit && Vector3.Distance(ray.Origin, target.Point) <= TotalRange ? target.Cell : null;
        }

        /// <summary>
        /// The upper bound of Next is exclusive, so the suffix is 1 or 2 and both clips must exist
        /// for each name.
        /// </summary>
        static void PlaySound(string name) => AudioManager.Existing.OrNull()?.PlaySound(Assets.Load<AudioClip>($"Sounds/Weapons/{name}_{Random.Shared.Next(1, 3)}"));

        /// <summary>
        /// Half a block above the cell's position is the height that GetSurface uses for the
        /// liquid's surface.
        /// </summary>
        void SpawnBobber(Vector3 blockpos) => NetworkManager.RPC_ServerSpawnBobber(player.Entity.Runner, blockpos + Vector3.UnitY / 2);

        IEnumerator AnimateFishing()
        {
            // A duration of zero skips the loop, so the catch follows at once and the division
            // below is not reached.
            for (var endTime = Time.Now + Config.fishingDuration; Time.Now < endTime;)
            {
                // Being underwater takes precedence over being out of range, so one tip is shown
                // at most.
                var tip = player.Entity.stateData.isUnderwater ? Texts.noFishingUnderwater : CheckRange() ? null : Texts.fishingTooFar;
                // Putting the rod away ends the cast too, but without a tip.
                if (tip is not null || !player.Entity.IsHoldingRod)
                {
                    if (tip is not null)
                        player.ShowToolTip(tip);
                    BreakLine();
                    yield break;
                }
                // Turns the time left into progress: 4 of 10 seconds left gives 0.6.
                player.Actions.ShowInteractionProgress(1 - (endTime - Time.Now) / Config.fishingDuration);
                yield return null;
            }
            // The line is cleared before the roll, so IsFishing is already false when the fish is
            // added.
            BreakLine();
            AddFish(RollFish());
        }
    }
}
