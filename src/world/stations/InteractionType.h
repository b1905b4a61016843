#pragma once

// What a visit to a station came to; visits of one kind make a series. NoNo: the operative refused.
enum class InteractionType { Default, Service, Cleaning, Checkout, NoNo };
