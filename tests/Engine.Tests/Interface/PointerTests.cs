/*
 * Checks which objects the pointer reaches and which events they get, in which order.
 * EventRecorder notes the events as words, and Take returns them as one line. Most tests call
 * EventSystem directly, which acts at once. Those for mouse and touch feed Input instead, where
 * events arise only when a frame runs. Images are 100 x 100 at the lower left corner unless placed
 * elsewhere, so (50, 50) hits them.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class PointerTests : InterfaceTest
{
    /// <summary>
    /// Handles the whole set of pointer events, so it also shows the ones that should not have
    /// come.
    /// </summary>
    sealed class EventRecorder : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag
    {
        public readonly List<string> Seen = [];

        public void OnPointerEnter(PointerEvent pointer) => Seen.Add("enter");
        public void OnPointerExit(PointerEvent pointer) => Seen.Add("exit");
        public void OnPointerDown(PointerEvent pointer) => Seen.Add("down");
        public void OnPointerUp(PointerEvent pointer) => Seen.Add("up");
        public void OnPointerClick(PointerEvent pointer) => Seen.Add("click");
        public void OnBeginDrag(PointerEvent pointer) => Seen.Add("begin");
        /// <summary>
        /// Only the horizontal part is noted, so a vertical drag reads "drag 0".
        /// </summary>
        public void OnDrag(PointerEvent pointer) => Seen.Add($"drag {pointer.Delta.X}");
        public void OnEndDrag(PointerEvent pointer) => Seen.Add("end");

        /// <summary>
        /// Empties the list as well, so the next call returns only what came later.
        /// </summary>
        public string Take()
        {
            var all = string.Join(", ", Seen);
            Seen.Clear();
            return all;
        }
    }

    [Fact]
    public void All_handlers_on_an_object_get_the_events_of_a_click_in_order()
    {
        var box = Image();
        var (first, second) = (box.SceneObject.Add<EventRecorder>(), box.SceneObject.Add<EventRecorder>());
        EventSystem.Click(new(50, 50));
        // Leaves the image, which adds the final exit.
        EventSystem.MovePointer(new(500, 50));
        Assert.Equal("enter, down, up, click, exit", first.Take());
        Assert.Equal("enter, down, up, click, exit", second.Take());
    }

    [Fact]
    public void A_drag_begins_beyond_the_threshold_and_may_end_outside()
    {
        var recorder = Image().SceneObject.Add<EventRecorder>();
        EventSystem.PressPointer(new(50, 50));
        // 5 pixels from the press are too few to begin a drag, so nothing is recorded.
        EventSystem.MovePointer(new(55, 50));
        // 15 pixels are enough. The delta counts from the previous move, not from the press: 65 -
        // 55 = 10.
        EventSystem.MovePointer(new(65, 50));
        EventSystem.MovePointer(new(300, 50));
        EventSystem.ReleasePointer(new(300, 50));
        // Outside the image the drag goes on, with 300 - 65 = 235, and the release brings up and
        // end but no click.
        Assert.Equal("enter, down, begin, drag 10, exit, drag 235, up, end", recorder.Take());
    }

    [Fact]
    public void Dragging_a_list_by_one_of_its_buttons_does_not_click_it()
    {
        var list = Image(width: 300, height: 300);
        var dragged = list.SceneObject.Add<EventRecorder>();
        var clicks = 0;
        var button = Image(list.Transform).SceneObject.Add<Button>();
        button.OnClick.AddListener(() => clicks++);
        EventSystem.Click(new(50, 50));
        Assert.Equal(1, clicks);
        // Drops what the plain click has left, so that only the drag is compared below.
        dragged.Take();
        EventSystem.PressPointer(new(50, 50));
        EventSystem.MovePointer(new(50, 80));
        EventSystem.ReleasePointer(new(50, 80));
        Assert.Equal(1, clicks);
        // The button has no use for drags, so they go up to the list, while down and up stay with
        // the button.
        Assert.Equal("begin, drag 0, end", dragged.Take());
    }

    [Fact]
    public void Raycasts_return_the_front_object_first_and_skip_non_raycastable_ones()
    {
        var back = Image(name: "back");
        var front = Image(name: "front");
        var child = Image(front.Transform, name: "child");
        // This image, the hidden one and the one in the group lie in front at the same point and
        // must all be left out.
        Image(name: "decoration").RaycastTarget = false;
        var hidden = Image(name: "hidden");
        hidden.SceneObject.SetActive(false);
        var passing = Image(name: "passing");
        passing.SceneObject.Add<CanvasGroup>().IsRaycastable = false;
        var above = new SceneObject("Above", null, new RectTransform()).Add<Canvas>();
        // The higher order puts this canvas before the other one, whatever lies on that.
        above.SortingOrder = 5;
        var top = Image(above.Transform, name: "top");
        // A child is drawn over its parent, and later siblings over earlier ones.
        Assert.Equal(["top", "child", "front", "back"], EventSystem.RaycastAll(new(50, 50)).Select(hit => hit.Name));
        Assert.Empty(EventSystem.RaycastAll(new(500, 400)));

        // The index is beyond the last child, which puts the image at the end and so in front of
        // its siblings. Only the other canvas stays before it.
        back.Transform.SiblingIndex = 10;
        Assert.Equal("back", EventSystem.RaycastAll(new(50, 50))[1].Name);
    }

    [Fact]
    public void Clipped_parts_of_an_image_receive_no_pointer_events()
    {
        var window = Image(width: 100, height: 100);
        window.SceneObject.Add<Mask>();
        Image(window.Transform, x: 50, width: 200, name: "wide");
        Assert.Equal("wide", EventSystem.RaycastAll(new(75, 50))[0].Name);
        // The point is inside the wide image, which spans 50 to 250, but outside the mask that
        // ends at 100.
        Assert.Empty(EventSystem.RaycastAll(new(150, 50)));
    }

    [Fact]
    public void A_world_space_canvas_is_clicked_through_the_camera()
    {
        new SceneObject("Eye").Add<Camera>().IsMain = true;
        var sign = new SceneObject("Sign", null, new RectTransform()).Add<Canvas>();
        sign.Overlay = false;
        sign.Rect.Size = new(200, 100);
        // 200 x 100 units become 2 x 1 in the world. With its centre at x = 1, the sign has its
        // left edge at x = 0, in the middle of the screen.
        sign.Rect.LocalScale = new(0.01f);
        sign.Rect.Position = new(1, 0, 5);
        var clicks = 0;
        Ui.Button(sign.Transform, "Open", () => clicks++);
        // 5 pixels to the left of the middle miss the sign, and 5 to the right hit it.
        EventSystem.Click(new(495, 250));
        Assert.Equal(0, clicks);
        EventSystem.Click(new(505, 250));
        Assert.Equal(1, clicks);
        // Above the sign's upper edge.
        EventSystem.Click(new(505, 340));
        Assert.Equal(1, clicks);

        // What covers the window lies before everything in the world.
        Image(x: 500, y: 200);
        EventSystem.Click(new(505, 250));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Non_interactable_buttons_and_groups_ignore_clicks()
    {
        var clicks = 0;
        var button = Image().SceneObject.Add<Button>();
        button.OnClick.AddListener(() => clicks++);
        button.Interactable = false;
        EventSystem.Click(new(50, 50));
        // Enabled again before the group is switched off, so the two clicks test one obstacle
        // each.
        button.Interactable = true;
        var group = canvas.SceneObject.Add<CanvasGroup>();
        group.Interactable = false;
        EventSystem.Click(new(50, 50));
        Assert.Equal(0, clicks);
        group.Interactable = true;
        EventSystem.Click(new(50, 50));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Mouse_input_can_click_within_one_frame_and_hold_over_several()
    {
        var recorder = Image().SceneObject.Add<EventRecorder>();
        Input.FeedMouse(new(50, 50), default);
        Input.FeedButton(0, true);
        // Press and release both come before the frame, and neither may be lost.
        Input.FeedButton(0, false);
        RunFrames();
        Assert.Equal("enter, down, up, click", recorder.Take());
        Input.FeedButton(0, true);
        RunFrames(3);
        // Holding the button adds no further events, and enter doesn't come again because the
        // pointer never left.
        Assert.Equal("down", recorder.Take());
        Input.FeedButton(0, false);
        RunFrames();
        Assert.Equal("up, click", recorder.Take());
    }

    [Fact]
    public void A_touch_enters_when_it_begins_and_exits_when_it_ends()
    {
        var recorder = Image().SceneObject.Add<EventRecorder>();
        // Keeps the mouse away from the image, so that the events can only come from the touch.
        Input.FeedMouse(new(900, 400), default);
        Input.FeedTouch(7, new(50, 50), TouchPhase.Began);
        RunFrames();
        Assert.Equal("enter, down", recorder.Take());
        Input.FeedTouch(7, new(50, 50), TouchPhase.Ended);
        RunFrames();
        // A lifted finger no longer points at anything, so unlike with the mouse an exit follows
        // the click.
        Assert.Equal("up, click, exit", recorder.Take());
    }

    [Fact]
    public void Listeners_run_in_the_order_added_and_may_remove_themselves()
    {
        var seen = "";
        var uiEvent = new UiEvent();
        void Once()
        {
            seen += "a";
            // Removes itself while Invoke is still running, which must not make it skip the next
            // listener.
            uiEvent.RemoveListener(Once);
        }
        uiEvent.AddListener(Once);
        uiEvent.AddListener(() => seen += "b");
        uiEvent.Invoke();
        uiEvent.Invoke();
        // The first call gives "ab", the second only "b".
        Assert.Equal("abb", seen);
    }
}
