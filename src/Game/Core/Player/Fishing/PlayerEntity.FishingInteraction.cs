/*
 * Handles fishing from the cast to the catch, and measures bodies of water. CastLine validates the
 * target and starts AnimateFishing, which watches the player each frame and finally calls
 * BreakLine, RollFish and AddFish in that order. The object hangs on configData, so it holds
 * settings such as maxRange beside the state of the current cast, and SetEntity must link it to
 * its player first. AnalizeWater is static and independent of any cast: it walks from cell to cell
 * through source water.
 */
using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    public FishingInteraction fishingInteraction => configData.fishing;

    /// <summary>
    /// False with empty hands, and also when the item database is missing, because data is not null
    /// here.
    /// </summary>
    bool IsHoldingRod => _objectInHandsData is { } data && data == ItemDataBase.Instance?.rod;

    /// <summary>
    /// Does nothing when there is no interface, or when it has been destroyed.
    /// </summary>
    void ShowToolTip(string text) => playerInterface.OrNull()?.ShowToolTip(text);

    /// <summary>Casting the line, waiting, and the catch. Only the local player casts; the other peers see the bobber.</summary>
    public sealed class FishingInteraction
    {
        const float ThirdPersonExtraRange = 5.5f;
        const int CatchPercent = 51;

        /// <summary>
        /// The order matters: GetNotVisitedNeightbour takes the first match, so the walk goes down
        /// if it can, then sideways, and up as a last resort.
        /// </summary>
        static readonly Vector3Int[] _directionFacesDownFirst = [new(0, -1, 0), new(-1, 0, 0), new(1, 0, 0), new(0, 0, -1), new(0, 0, 1), new(0, 1, 0)];

        /// <summary>In seconds.</summary>
        public float fishingDuration = 1;

        /// <summary>The length of the line in first person, in blocks.</summary>
        public float maxRange = 1;

        PlayerEntity _playerEntity = null!;
        Vector3 bobberPosition;
        Routine? waitRoutine;

        static LocalizationData Texts => LocalizationManager.GetLocalizeData();

        public bool IsFishing { get; private set; }

        /// <summary>
        /// With a maxRange of 3 this is 3 in first person and 8.5 in any other view.
        /// </summary>
        public float TotalRange => maxRange + (_playerEntity.viewState == PlayerViewState.First ? 0 : ThirdPersonExtraRange);

        /// <summary>
        /// Also clears IsFishing, so a newly linked player starts without a cast.
        /// </summary>
        public void SetEntity(PlayerEntity playerEntity) => (_playerEntity, IsFishing) = (playerEntity, false);

        public void CastLine(Ray ray)
        {
            // The checks run from the player to the target: underwater, nothing in reach, then a
            // hit that is not water. IsFishing is set only after all three pass.
            if (_playerEntity.stateData.isUnderwater)
                _playerEntity.ShowToolTip(Texts.noFishingUnderwater);
            else if (!BlockRaycast.Raycast(ray, out var cell, TotalRange, false))
                _playerEntity.ShowToolTip(Texts.fishingTooFar);
            else if (BlockProvider.Get(cell) != BlockDataBase.WaterID)
                _playerEntity.ShowToolTip(Texts.fishOnlyInWater);
            else
            {
                (IsFishing, bobberPosition) = (true, cell);
                SpawnBobber(bobberPosition);
                PlaySound("fishing_cast");
                waitRoutine = _playerEntity.StartRoutine(AnimateFishing());
            }
        }

        /// <summary>
        /// Resets the animation, the bobber, the routine and the progress display together. It
        /// awards nothing, so it can be used to cancel.
        /// </summary>
        public void BreakLine()
        {
            _playerEntity.animator.Play(ModelAnimation.Idle);
            IsFishing = false;
            NetworkManager.RPC_ServerDeSpawnBobber(_playerEntity.Runner);
            _playerEntity.StopRoutine(waitRoutine);
            _playerEntity.HideInteractionProgress();
        }

        /// <summary>
        /// A distance equal to the range still counts as in reach.
        /// </summary>
        public bool CheckRange() => TotalRange >= Vector3.Distance(_playerEntity.Transform.Position, bobberPosition);

        /// <summary>
        /// A null result stands for no catch, which AddFish turns into a tip.
        /// </summary>
        public static ItemFoodData? RollFish() => Random.Shared.Next(100) < CatchPercent ? ItemDataBase.Instance?.fishRaw as ItemFoodData : null;

        public void AddFish(ItemFoodData? fish)
        {
            if (fish is null)
            {
                _playerEntity.ShowToolTip(Texts.noFishCaught);
                return;
            }
            var slot = SlotProvider.Create(fish, 1);
            // The inventory is tried only if the quick bar refuses the fish, so it is not added
            // twice. The tip follows from the outcome of these attempts.
            _playerEntity.ShowToolTip(_playerEntity.QuickBar.TryAdd(slot) || _playerEntity.Inventory.TryAdd(slot) ? Texts.fishCaught : Texts.inventoryFull);
            PlaySound("fishing_bite");
        }

        /// <summary>Measures a body of water along one path of source cells that prefers to go down, until both thresholds are reached.</summary>
        public static (int Depth, int Volume) AnalizeWater(Vector3Int start, int thresholdDepth, int thresholdVolume)
        {
            // Keeps the walk from stepping back onto its own path, and its count is the volume.
            var visited = new HashSet<Vector3Int>();
            var depth = 0;
            // A start that is not source water leaves next null, so the loop is skipped and the
            // result is (0, 0).
            for (var next = IsSourceWater(start) ? start : default(Vector3Int?); next is { } cell; next = GetNotVisitedNeightbour(cell, visited))
            {
                visited.Add(cell);
                // Counts the start as 1: from Y = 20 down to Y = 18 the depth is 3. It belongs to
                // the current cell, not to the deepest one so far.
                depth = start.Y - cell.Y + 1;
                // In a straight shaft with thresholds of depth 2 and volume 3, the second cell
                // gives 2 and 2 and the walk goes on; the third gives 3 and 3 and ends it. Without
                // this stop a large lake would be walked much further.
                if (visited.Count >= thresholdVolume && depth >= thresholdDepth)
                    break;
            }
            return (depth, visited.Count);
        }

        /// <summary>
        /// Flowing water has the same block id test to pass but is no source, so it ends the path
        /// like a wall.
        /// </summary>
        static bool IsSourceWater(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.WaterID && BlockProvider.IsWaterSource(cell);

        static Vector3Int? GetNotVisitedNeightbour(Vector3Int cell, HashSet<Vector3Int> visited)
        {
            foreach (var offset in _directionFacesDownFirst)
                if (!visited.Contains(cell + offset) && IsSourceWater(cell + offset))
                    return cell + offset;
            // Null ends the walk at a dead end. It does not go back to try other branches, so the
            // volume can be smaller than the whole body of water.
            return null;
        }

        static void PlaySound(string name) => AudioManager.Existing.OrNull()?.PlaySound(Assets.Load<AudioClip>($"Sounds/Weapons/{name}_{Random.Shared.Next(1, 3)}"));

        void SpawnBobber(Vector3 blockpos) => NetworkManager.RPC_ServerSpawnBobber(_playerEntity.Runner, blockpos + Vector3.UnitY / 2);

        IEnumerator AnimateFishing()
        {
            // The end time is fixed at the start, so the wait does not depend on the frame rate.
            for (var endTime = Time.Now + fishingDuration; Time.Now < endTime;)
            {
                var tip = _playerEntity.stateData.isUnderwater ? Texts.noFishingUnderwater : CheckRange() ? null : Texts.fishingTooFar;
                // A missing rod alone gives no tip, so the cast then ends silently.
                if (tip is not null || !_playerEntity.IsHoldingRod)
                {
                    if (tip is not null)
                        _playerEntity.ShowToolTip(tip);
                    BreakLine();
                    yield break;
                }
                // Grows from 0 to 1: with a duration of 8 seconds and 2 left it shows 0.75.
                _playerEntity.ShowInteractionProgress(1 - (endTime - Time.Now) / fishingDuration);
                yield return null;
            }
            // Cleaning up comes first, so the bobber's removal is requested before the catch is
            // announced.
            BreakLine();
            AddFish(RollFish());
        }
    }
}
